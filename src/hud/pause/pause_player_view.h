#pragma once

#include <functional>

#include "engine/widgets/pointer.h"
#include "hud/player_view.h"

namespace game {

// A player in the pause menu.
class PausePlayerView : public PlayerView, public PointerClickHandler {
public:
    // With the player who is shown.
    std::function<void(const RoomPlayer&, const PointerEvent&)> ClickHandler;

    using PlayerView::Show;
    void Show(const RoomPlayer& newPlayer) override;
    void Hide() override;
    void OnPointerClick(const PointerEvent& event) override;

private:
    // Nobody while it is hidden.
    RoomPlayer player;
};

}  // namespace game
