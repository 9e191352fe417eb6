#pragma once

#include <map>

#include "inventory/skin_value.h"
#include "market/market_refs.h"
#include "market/trades/order_view.h"

namespace game {

// The order that the player has chosen for the trades.
class TradeComparer {
public:
    using SkinValues = std::map<int32_t, SkinValue>;

    // Takes the rarities by item definition; one that is missing counts as None. Only the order by value
    // needs them.
    TradeComparer(OrderField field, OrderType type, SkinValues skinValues = {})
        : orderField(field), orderType(type), skinValues(std::move(skinValues)) {}

    // Sorts trades. Equal ones keep their order in both directions. Without sales there is no price: those
    // come last.
    void Sort(std::vector<TradeRef>& trades) const;

private:
    bool IsBefore(const OrvexMarketplaceTrade& one, const OrvexMarketplaceTrade& other) const;
    SkinValue ValueOf(const OrvexMarketplaceTrade& trade) const;

    const OrderField orderField;
    const OrderType orderType;
    const SkinValues skinValues;
};

}  // namespace game
