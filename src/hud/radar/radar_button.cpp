#include "hud/radar/radar_button.h"

namespace game {

REGISTER_CLASS(RadarButton);

}  // namespace game
