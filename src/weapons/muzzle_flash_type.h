#pragma once

#include <cstdint>

#include "engine/text/enum_names.h"

namespace game {

// The muzzle flash of a gun; None behind a silencer.
enum class MuzzleFlashType : int32_t { None = -1, PistolType1 = 0, SniperType1 = 3 };
ENUM_NAMES(MuzzleFlashType, {"None", MuzzleFlashType::None}, {"PistolType1", MuzzleFlashType::PistolType1},
           {"SniperType1", MuzzleFlashType::SniperType1});

}  // namespace game
