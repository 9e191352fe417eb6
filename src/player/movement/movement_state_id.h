#pragma once

#include <cstdint>

namespace game {

// The number of a movement state. It travels between players, and is the animator's "StateNo".
enum class MovementStateId : uint8_t { Jump = 1, Walk, Idle, Crouch };

}  // namespace game
