#pragma once

#include "inventory/inventory_item_id.h"

namespace game {

// A skin travels between players as its place among all identifiers, in ascending order. So clients
// understand each other's skins only while they have the same identifiers.
struct InventoryItemIdTable {
    // The place of an identifier; 0 for a number that is none.
    static int16_t GetShortId(InventoryItemId id);
    // The identifier at a place; None for an index that has none.
    static InventoryItemId GetInventoryItemId(int16_t shortId);
};

}  // namespace game
