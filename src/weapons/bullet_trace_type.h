#pragma once

#include <cstdint>

#include "engine/text/enum_names.h"

namespace game {

// Which kind of gun a tracer comes from.
enum class BulletTraceType : uint8_t { Pistol, HeavyPistol, Smg, Rifle, SniperRifle, Submachine };
ENUM_NAMES(BulletTraceType, {"Pistol", BulletTraceType::Pistol},
           {"HeavyPistol", BulletTraceType::HeavyPistol}, {"Smg", BulletTraceType::Smg},
           {"Rifle", BulletTraceType::Rifle}, {"SniperRifle", BulletTraceType::SniperRifle},
           {"Submachine", BulletTraceType::Submachine});

}  // namespace game
