#include "hud/pause/back_to_game_button.h"

#include "engine/widgets/input.h"

namespace game {

REGISTER_CLASS(BackToGameButton);

void BackToGameButton::OnFrame() {
    if (Input::WentUp(Key::Escape)) BackKeyHandler();
}

}  // namespace game
