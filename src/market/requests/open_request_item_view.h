#pragma once

#include "items/cells/inventory_item_view.h"
#include "market/market_refs.h"

namespace game {

// What the player sells or wants to buy, how many, and for how much.
class OpenRequestItemView : public InventoryItemView {
public:
    void SetRequest(const RequestRef& request);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _countText;
    Ref<Text> _priceText;
    // While the back end is still making or cancelling it.
    Ref<Object> _progressIndicator;
};

}  // namespace game
