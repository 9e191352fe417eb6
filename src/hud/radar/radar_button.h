#pragma once

#include "hud/game_button.h"

namespace game {

// Shows the whole map while it is held.
class RadarButton : public GameButton {};

}  // namespace game
