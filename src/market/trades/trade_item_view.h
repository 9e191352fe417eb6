#pragma once

#include "items/cells/inventory_item_view.h"
#include "market/market_refs.h"

namespace game {

// The cell of one trade: the item, how many are on sale, the lowest price, and where that has moved.
class TradeItemView : public InventoryItemView {
public:
    void SetTrade(const OrvexMarketplaceTrade& trade);
    // Shows a newer state of the same trade.
    void SetUpdatedTrade(const OrvexMarketplaceTrade& trade);
    void SetSalesCount(int32_t count);

    void VisitFields(FieldVisitor& visit) override;

private:
    void ShowPrice(float price);

    Ref<Text> _countText;
    Ref<Text> _priceText;
    // An arrow that points upwards as it is.
    Ref<Object> _arrow;

    int32_t salesCount = 0;
    float salePrice = 0;
};

}  // namespace game
