#pragma once

#include <cstdint>

#include "engine/text/enum_names.h"

namespace game {

// The kinds of things in a hand. One byte between players tells the kind, and so what follows in a snapshot.
enum class WeaponType : int32_t { None, Gun, Grenade, Knife, Bomb, DefuseKit };
ENUM_NAMES(WeaponType, {"None", WeaponType::None}, {"Gun", WeaponType::Gun}, {"Grenade", WeaponType::Grenade},
           {"Knife", WeaponType::Knife}, {"Bomb", WeaponType::Bomb}, {"DefuseKit", WeaponType::DefuseKit});

}  // namespace game
