#pragma once

#include "backend/services/inventory/orvex_inventory_item.h"

namespace game {

// How the menu hands around what a player owns, and what kinds of items there are.
using InventoryItemRef = std::shared_ptr<OrvexInventoryItem>;
using ItemDefinitionRef = std::shared_ptr<const OrvexInventoryItemDefinition>;

}  // namespace game
