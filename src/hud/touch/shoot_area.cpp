#include "hud/touch/shoot_area.h"

namespace game {

REGISTER_CLASS(ShootArea);

}  // namespace game
