#include "hud/pause/back_to_game_button.h"

namespace game {

REGISTER_CLASS(BackToGameButton);

}  // namespace game
