#include "player/camera/kill_camera.h"

namespace game {

REGISTER_CLASS(KillCamera);

}  // namespace game
