#include "hud/pause/pause_player_view.h"

namespace game {

REGISTER_CLASS(PausePlayerView);

void PausePlayerView::Show(const RoomPlayer& newPlayer) {
    PlayerView::Show(newPlayer);
    player = newPlayer;
}

void PausePlayerView::Hide() {
    PlayerView::Hide();
    player = nullptr;
}

void PausePlayerView::OnPointerClick(const PointerEvent& event) {
    if (ClickHandler) ClickHandler(player, event);
}

}  // namespace game
