#pragma once

#include "items/cells/inventory_item_view.h"
#include "market/market_refs.h"

namespace game {

// The item of a trade with the collection that it belongs to.
class TradeInventoryDefinitionView : public InventoryItemView {
public:
    void SetTrade(const OrvexMarketplaceTrade& trade);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _collectionImage;
    Ref<Text> _collectionNameText;
};

}  // namespace game
