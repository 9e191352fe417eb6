#pragma once

#include "items/cells/inventory_item_view.h"
#include "market/market_refs.h"

namespace game {

// An open request: what the player sells or wants to buy, how many, and for how much.
class OpenRequestItemView : public InventoryItemView {
public:
    void SetRequest(const RequestRef& request);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _countText;
    Ref<Text> _priceText;
    // Shown while the back end is still making or cancelling the request.
    Ref<Object> _progressIndicator;
};

}  // namespace game
