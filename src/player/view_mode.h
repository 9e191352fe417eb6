#pragma once

#include <cstdint>

#include "engine/text/enum_names.h"

namespace game {

// First person or third person: the rig that a player shows, arms for who looks through their eyes, the whole
// body for all others.
enum class ViewMode : int32_t { None, FPS, TPS };
ENUM_NAMES(ViewMode, {"None", ViewMode::None}, {"FPS", ViewMode::FPS}, {"TPS", ViewMode::TPS});

}  // namespace game
