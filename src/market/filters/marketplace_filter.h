#pragma once

#include <memory>
#include <string>
#include <vector>

#include "backend/services/inventory/orvex_inventory_item_definition.h"

namespace game {

// One value by which the player narrows the list of trades. Values of one class are alternatives, the classes
// narrow each other. A value never changes; whoever hands it around knows it by its address.
class MarketplaceFilter {
public:
    virtual ~MarketplaceFilter() = default;
    virtual bool Matches(const OrvexInventoryItemDefinition& definition) const = 0;
    // The text for a label that reads marks.
    virtual std::string GetDisplayText() const = 0;
};
using MarketplaceFilterRef = std::shared_ptr<const MarketplaceFilter>;
using MarketplaceFilters = std::vector<MarketplaceFilterRef>;

}  // namespace game
