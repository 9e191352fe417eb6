#pragma once

#include "core/world/scene_instance.h"

namespace game {

// Stands on the object of the scene's main camera and makes it known to everybody: sounds, effects and drops
// measure their distance from it.
class MainCamera : public SceneInstance<MainCamera> {};

}  // namespace game
