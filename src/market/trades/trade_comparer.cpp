#include "market/trades/trade_comparer.h"

#include <algorithm>

namespace game {

template <class T>
static int CompareValues(const T& x, const T& y) {
    return int(x > y) - int(x < y);
}

int TradesTabController::TradeComparer::Compare(const TradeRef& x, const TradeRef& y) const {
    if (!x || !y) return CompareValues(!x, !y);
    if (orderField == OrderField::SkinValue) return CompareValues(ValueOf(*x), ValueOf(*y));
    const bool xHasSales = x->SalesCount > 0, yHasSales = y->SalesCount > 0;
    if (xHasSales && yHasSales) return CompareValues(x->SalePrice, y->SalePrice);
    const int last = CompareValues(yHasSales, xHasSales);
    return orderType == OrderType::Asc ? last : -last;
}

void TradesTabController::TradeComparer::Sort(std::vector<TradeRef>& trades) const {
    std::ranges::stable_sort(trades, [this](const TradeRef& a, const TradeRef& b) {
        return orderType == OrderType::Asc ? Compare(a, b) < 0 : Compare(b, a) < 0;
    });
}

SkinValue TradesTabController::TradeComparer::ValueOf(const OrvexMarketplaceTrade& trade) const {
    const auto found = skinValues.find(trade.ItemDefinitionId);
    return found == skinValues.end() ? SkinValue::None : found->second;
}

}  // namespace game
