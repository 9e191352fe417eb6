#include "market/trades/trade_comparer.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(TradeComparerTest, SortsByPriceOrValueAndKeepsEqualOnes) {
    std::vector<TradeRef> trades;
    // Number, sales, price. The second one's price is what its last sale cost.
    for (const auto& [id, sales, price] :
         {std::tuple(1, 2, 5.0f), {2, 0, 1.0f}, {3, 1, 7.0f}, {4, 1, 5.0f}, {5, 0, 9.0f}}) {
        const auto trade = std::make_shared<OrvexMarketplaceTrade>();
        trade->ItemDefinitionId = id;
        trade->SalesCount = sales;
        trade->SalePrice = price;
        trades.push_back(trade);
    }
    using TradeComparer = TradesTabController::TradeComparer;
    const TradeComparer::SkinValues values{
        {1, SkinValue::Rare}, {3, SkinValue::Arcane}, {5, SkinValue::Rare}};
    const struct {
        OrderField field;
        OrderType type;
        const char* order;
    } cases[] = {
        {OrderField::Price, OrderType::Asc, "14325"},
        {OrderField::Price, OrderType::Desc, "31425"},
        {OrderField::SkinValue, OrderType::Asc, "24153"},
        {OrderField::SkinValue, OrderType::Desc, "31524"},
    };
    for (const auto& [field, type, order] : cases) {
        std::vector<TradeRef> sorted = trades;
        TradeComparer(field, type, values).Sort(sorted);
        std::string found;
        for (const TradeRef& trade : sorted) found += std::to_string(trade->ItemDefinitionId);
        EXPECT_EQ(found, order);
    }
}

}  // namespace
}  // namespace game
