#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

namespace game {

// A kind of item. It doesn't change.
struct OrvexInventoryItemDefinition {
    int32_t Id = 0;
    std::string DisplayName;
    // The price of one, by currency. A currency that isn't there can't be used.
    std::map<int32_t, float> BuyPrice;
    std::map<int32_t, float> SellPrice;
    std::map<std::string, std::string> Properties;
    // Whether it can be traded on the marketplace.
    bool CanBeTraded = false;
};

// Definitions of items by their id.
using OrvexInventoryItemDefinitions = std::map<int32_t, std::shared_ptr<const OrvexInventoryItemDefinition>>;

}  // namespace game
