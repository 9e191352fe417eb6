#include "core/world/main_camera.h"

namespace game {

REGISTER_CLASS(MainCamera);

}  // namespace game
