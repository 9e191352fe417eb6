#pragma once

#include "inventory/inventory_item_id.h"
#include "weapons/weapon_id.h"

namespace game {

// A weapon that a player keeps from one round to the next.
struct SavedWeapon {
    game::WeaponId WeaponId{};
    // The number of the player whose weapon it was at first.
    int OwnerId = 0;
    InventoryItemId SkinId{};
};

}  // namespace game
