#pragma once

#include <cstdint>
#include <memory>

#include "backend/services/inventory/orvex_inventory_item_definition.h"

namespace game {

// The market of one item definition. Trades are equal when that is the same.
struct OrvexMarketplaceTrade {
    int32_t ItemDefinitionId = 0;
    std::shared_ptr<const OrvexInventoryItemDefinition> Definition;
    int32_t SalesCount = 0;
    float SalePrice = 0;
    int32_t PurchasesCount = 0;
    float PurchasePrice = 0;

    bool operator==(const OrvexMarketplaceTrade& other) const {
        return ItemDefinitionId == other.ItemDefinitionId;
    }
};

struct OrvexMarketplaceSettings {
    bool Enabled = false;
    // What the seller pays, as a fraction of the price: 0.1 is a tenth.
    float CommissionPercent = 0;
    // The currency in which prices are paid.
    int32_t CurrencyId = 0;
    float MinCommission = 0;
};

}  // namespace game
