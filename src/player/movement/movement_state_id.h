#pragma once

#include <cstdint>

namespace game {

// Travels between players, and is the animator's "StateNo".
enum class MovementStateId : uint8_t { Jump = 1, Walk, Idle, Crouch };

}  // namespace game
