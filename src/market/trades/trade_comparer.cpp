#include "market/trades/trade_comparer.h"

#include <algorithm>

namespace game {

void TradeComparer::Sort(std::vector<TradeRef>& trades) const {
    std::stable_sort(trades.begin(), trades.end(),
                     [this](const TradeRef& a, const TradeRef& b) { return IsBefore(*a, *b); });
}

bool TradeComparer::IsBefore(const OrvexMarketplaceTrade& one, const OrvexMarketplaceTrade& other) const {
    const bool isAscending = orderType == OrderType::Asc;
    if (orderField == OrderField::SkinValue) {
        return isAscending ? ValueOf(one) < ValueOf(other) : ValueOf(other) < ValueOf(one);
    }
    const bool hasSales = one.SalesCount > 0;
    if (hasSales != other.SalesCount > 0) return hasSales;
    if (!hasSales) return false;
    return isAscending ? one.SalePrice < other.SalePrice : other.SalePrice < one.SalePrice;
}

SkinValue TradeComparer::ValueOf(const OrvexMarketplaceTrade& trade) const {
    const auto found = skinValues.find(trade.ItemDefinitionId);
    return found == skinValues.end() ? SkinValue::None : found->second;
}

}  // namespace game
