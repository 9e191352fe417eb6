#pragma once

#include "core/assets/scene_prefab.h"
#include "ui/controller.h"

namespace game {

class BlurImage;
class MainCamera;

// The part of Hud that is the same for all screens.
class HudBase : public UI::Controller {
public:
    // Overrides call their base first.
    void Init() override;
    void Open() override;
    void SetActive(bool active) override;

protected:
    void OnOpen() override {}
    void OnClose() override {}
    const Ref<MainCamera>& GetMainCamera() const { return mainCamera; }

private:
    // Missing on screens that leave the match in sight.
    Ref<BlurImage> blurImage;
    // The canvas group of everything else that the match shows.
    Ref<CanvasGroup> mainCanvasGroup;
    Ref<MainCamera> mainCamera;
};

// The base of the screens that open over a match. There is one of each class, made from a scene of its own.
// With a BlurImage on its object the match is blurred behind it, and its controls are out of the way while it
// is open.
//
//     co_yield WeaponBuyHud::CreateInstance(canvas, "WeaponBuyHud");
//     WeaponBuyHud::Instance()->Init();
template <class T>
class Hud : public HudBase {
public:
    // The screen; missing once it is destroyed.
    static const Ref<T>& Instance() { return *instance; }

    // Puts the scene's screen under the parent, inactive, above what is there.
    static Routine CreateInstance(Ref<Object> parent, std::string sceneName) {
        co_yield ScenePrefab::Instance()->LoadPrefab<T>(std::move(sceneName));
        *instance = ScenePrefab::Instance()->Singleton<T>(parent, false);
        (*instance)->GetObject().SetAsLastSibling();
    }

private:
    static inline ClientLocal<Ref<T>> instance;
};

}  // namespace game
