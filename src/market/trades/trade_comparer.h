#pragma once

#include <map>

#include "inventory/skin_value.h"
#include "market/trades/trades_tab_controller.h"

namespace game {

class TradesTabController::TradeComparer {
public:
    using SkinValues = std::map<int32_t, SkinValue>;

    // Takes the rarities by item definition; one that is missing counts as None. Only the order by value
    // needs them.
    TradeComparer(OrderField field, OrderType type, SkinValues skinValues = {})
        : orderField(field), orderType(type), skinValues(std::move(skinValues)) {}

    // Below 0 when x comes first in ascending order, 0 when both are equal. None comes last. Without sales
    // there is no price: such trades come last in the order of this comparer, whichever that is.
    int Compare(const TradeRef& x, const TradeRef& y) const;
    // Sorts trades. Equal ones keep their order in both directions.
    void Sort(std::vector<TradeRef>& trades) const;

private:
    SkinValue ValueOf(const OrvexMarketplaceTrade& trade) const;

    const OrderField orderField;
    const OrderType orderType;
    const SkinValues skinValues;
};

}  // namespace game
