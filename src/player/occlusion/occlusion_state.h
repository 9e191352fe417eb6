#pragma once

#include <cstdint>

namespace game {

// What was found out last about an object. None: not looked at yet.
enum class OcclusionState : int32_t { None, Invisible, Visible };

}  // namespace game
