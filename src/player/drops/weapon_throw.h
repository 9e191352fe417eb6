#pragma once

#include "player/drops/weapon_drop_message.h"

namespace game {

class PlayerController;
class WeaponController;

// How a weapon leaves its player: thrown from before the eyes, or let go where it is.
WeaponDropMessage GetDropData(const PlayerController& player, const WeaponController& weapon, bool thrown);

}  // namespace game
