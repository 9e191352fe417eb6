#pragma once

#include "engine/text/enum_names.h"

namespace game {

// The tabs of the buy menu, in this order.
enum class WeaponCategory : int32_t { Pistols, Heavy, Smg, Rifels, Equipment, Grenades };
ENUM_NAMES(WeaponCategory, {"Pistols", WeaponCategory::Pistols}, {"Heavy", WeaponCategory::Heavy},
           {"Smg", WeaponCategory::Smg}, {"Rifels", WeaponCategory::Rifels},
           {"Equipment", WeaponCategory::Equipment}, {"Grenades", WeaponCategory::Grenades});

}  // namespace game
