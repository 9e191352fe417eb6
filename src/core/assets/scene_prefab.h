#pragma once

#include <string>
#include <typeinfo>

#include "core/singleton.h"
#include "engine/objects/scene.h"

namespace game {

// Large screens are scenes of their own, used as templates. Their component is taken out of the scene, parked
// here inactive, and handed to whoever asks for it:
//
//     co_yield ScenePrefab::Instance()->LoadPrefab<PlayController>("PlayController");
//     play = ScenePrefab::Instance()->Singleton<PlayController>(content, false);
//
// There is no record of what was loaded: a caller loads each screen once for its scene and keeps it. This
// object is the first child of the scene's "Canvas" and goes with it.
class ScenePrefab : public LazySingleton<ScenePrefab> {
public:
    // Parks the first T on an active object of each root of the scene, then unloads the scene with everything
    // else in it.
    template <class T>
    Routine LoadPrefab(std::string sceneName) {
        return Load(std::move(sceneName),
                    [](const Object& root) -> Ref<Component> { return root.FindInChildren<T>(); });
    }

    // Puts a parked T under the parent, active or not. InvalidOperationException when none is parked.
    template <class T>
    Ref<T> Singleton(const Ref<Object>& parent, bool active) {
        Ref<T> prefab = GetObject().FindInChildren<T>(true);
        if (!prefab) ThrowNotFound(typeid(T));
        prefab->GetObject().SetParent(parent);
        prefab->GetObject().SetActive(active);
        return prefab;
    }

    // Takes back what Singleton gave, for its next call.
    void Park(const Ref<Component>& prefab);

    // Whether Singleton would find one.
    template <class T>
    bool Has() const {
        return bool(GetObject().FindInChildren<T>(true));
    }

    void OnCreate() override;

private:
    using Finder = Ref<Component> (*)(const Object& root);
    Routine Load(std::string sceneName, Finder find);
    [[noreturn]] static void ThrowNotFound(const std::type_info& type);
};

}  // namespace game
