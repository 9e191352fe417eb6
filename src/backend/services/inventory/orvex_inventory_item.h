#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <vector>

#include "backend/services/inventory/orvex_currency_amounts.h"
#include "backend/services/inventory/orvex_inventory_item_definition.h"
#include "backend/services/inventory/orvex_inventory_item_properties.h"

namespace game {

// An item that the player owns. Quantity, flags and properties change, from any thread.
struct OrvexInventoryItem {
    // Unique in their inventory.
    int32_t Id = 0;
    // None when the back end didn't send the definition.
    std::shared_ptr<const OrvexInventoryItemDefinition> Definition;
    std::atomic<int32_t> Quantity{0};
    // The game gives the bits their meaning.
    std::atomic<int32_t> Flags{0};
    int64_t Date = 0;
    std::shared_ptr<OrvexInventoryItemProperties> ItemProperties =
        std::make_shared<OrvexInventoryItemProperties>();
};

using OrvexInventoryItems = std::vector<std::shared_ptr<OrvexInventoryItem>>;

// What an exchange gave.
struct OrvexInventoryResult {
    OrvexCurrencyAmounts Currencies;
    OrvexInventoryItems InventoryItems;

    bool HasItems() const { return !InventoryItems.empty(); }
    bool HasCurrencies() const { return Currencies.HasValues(); }
};

}  // namespace game
