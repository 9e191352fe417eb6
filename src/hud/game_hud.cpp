#include "hud/game_hud.h"

#include <algorithm>

#include "core/assets/scene_prefab.h"
#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"

namespace game {

REGISTER_CLASS(GameHud);

Routine GameHud::CreateInstance(Ref<Object> canvas, std::string sceneName) {
    if (*instance) throw Exception("GameHud already exists!");
    co_yield ScenePrefab::Instance()->LoadPrefab<GameHud>(std::move(sceneName));
    *instance = ScenePrefab::Instance()->Singleton<GameHud>(canvas, true);
    (*instance)->GetObject().SetAsFirstSibling();
}

void GameHud::OnCreate() {
    canvasGroup = GetRequiredComponent<CanvasGroup>(*this);
}

Routine GameHud::Init() {
    co_yield ViewContainer::Init();
    refreshableViews = GetObject().FindAllInChildren<IRefreshableView>(true);
}

template <class F>
void GameHud::RefreshViews(F&& refresh) {
    EnsureInitialized();
    for (const Ref<IRefreshableView>& view : refreshableViews) {
        IRefreshableView& shown = *view;
        if (shown.IsVisible() && refresh(shown))
            LoggerOf<GameHud>().Info(ShortTypeName(typeid(shown)) + " refreshed");
    }
}

void GameHud::Refresh() {
    RefreshViews([](IRefreshableView& view) {
        view.Refresh();
        return true;
    });
}

void GameHud::Refresh(const RoomPlayer& player, const RoomTable& changes) {
    RefreshViews([&](IRefreshableView& view) {
        const std::vector<std::string> keys = view.SensitivePlayerProperties();
        if (std::ranges::none_of(keys, [&](const std::string& key) { return changes.Has(key); }))
            return false;
        view.Refresh(player, changes);
        return true;
    });
}

}  // namespace game
