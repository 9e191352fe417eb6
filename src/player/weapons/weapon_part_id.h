#pragma once

#include <cstdint>

#include "engine/text/enum_names.h"

namespace game {

// The parts of a weapon's model that animations show, hide or move; each is named so in the model.
enum class WeaponPartId : int32_t {
    None = 0,
    Magazine1 = 1,
    Magazine2 = 2,
    Magazine3 = 3,
    Gunlock1 = 4,
    Gunlock2 = 5,
    Gunlock3 = 6,
    Gunlock4 = 7,
    Weapon = 8,
    MuzzlePoint = 9,
    Sight = 10,
    CollimatorSight = 11,
    SightLense = 12,
    SightReticle = 13,
    Cartridge1 = 14,
    Cartridge2 = 15,
    StatTrack = 16,
    Handle1 = 17,
    Handle2 = 18,
    Blade1 = 19
};
ENUM_NAMES(WeaponPartId, {"None", WeaponPartId::None}, {"Magazine1", WeaponPartId::Magazine1},
           {"Magazine2", WeaponPartId::Magazine2}, {"Magazine3", WeaponPartId::Magazine3},
           {"Gunlock1", WeaponPartId::Gunlock1}, {"Gunlock2", WeaponPartId::Gunlock2},
           {"Gunlock3", WeaponPartId::Gunlock3}, {"Gunlock4", WeaponPartId::Gunlock4},
           {"Weapon", WeaponPartId::Weapon}, {"MuzzlePoint", WeaponPartId::MuzzlePoint},
           {"Sight", WeaponPartId::Sight}, {"CollimatorSight", WeaponPartId::CollimatorSight},
           {"SightLense", WeaponPartId::SightLense}, {"SightReticle", WeaponPartId::SightReticle},
           {"Cartridge1", WeaponPartId::Cartridge1}, {"Cartridge2", WeaponPartId::Cartridge2},
           {"StatTrack", WeaponPartId::StatTrack}, {"Handle1", WeaponPartId::Handle1},
           {"Handle2", WeaponPartId::Handle2}, {"Blade1", WeaponPartId::Blade1});

}  // namespace game
