#pragma once

#include <functional>

#include "engine/widgets/pointer.h"
#include "hud/player_view.h"

namespace game {

// A player in the pause menu.
class PausePlayerView : public PlayerView, public PointerClickHandler {
public:
    // Called with the player who is shown.
    std::function<void(const RoomPlayer&, const PointerEvent&)> ClickHandler;

    using PlayerView::Show;
    void Show(const RoomPlayer& newPlayer) override;
    void Hide() override;
    void OnPointerClick(const PointerEvent& event) override;

private:
    // The player; nobody while the row is hidden.
    RoomPlayer player;
};

}  // namespace game
