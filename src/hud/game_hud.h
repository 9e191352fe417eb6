#pragma once

#include "engine/base/client.h"
#include "engine/widgets/canvas.h"
#include "hud/refreshable_view.h"
#include "ui/view_container.h"

namespace game {

// The HUD of a match: what it shows over the picture, but for the player's own controls. Its direct children
// are views of different classes, hidden until somebody shows them:
//
//     controller.GameHud()->GetView<GameStateView>()->Show();
class GameHud : public ViewContainer {
public:
    // The HUD that was made last; missing once it is destroyed.
    static const Ref<GameHud>& Instance() { return *instance; }
    // Makes the HUD from a scene, as the canvas's first child. Exception "GameHud already exists!" when there
    // is one.
    static Routine CreateInstance(Ref<Object> canvas, std::string sceneName);

    const Ref<CanvasGroup>& GetCanvasGroup() const { return canvasGroup; }

    // Called before anything else.
    Routine Init() override;
    // Called when players have come or gone.
    void Refresh();
    // Called when a player's properties have changed.
    void Refresh(const RoomPlayer& player, const RoomTable& changes);

    void OnCreate() override;

private:
    template <class F>
    void RefreshViews(F&& refresh);

    Ref<CanvasGroup> canvasGroup;
    std::vector<Ref<IRefreshableView>> refreshableViews;
    static inline ClientLocal<Ref<GameHud>> instance;
};

}  // namespace game
