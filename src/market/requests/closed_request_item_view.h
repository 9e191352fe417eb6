#pragma once

#include "items/cells/inventory_item_view.h"
#include "market/market_refs.h"
#include "ui/avatar_image.h"

namespace game {

// A deal that the player has made: with whom, when and for how much.
class ClosedRequestItemView : public InventoryItemView {
public:
    void SetRequest(const OrvexMarketplaceClosedRequest& request);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<AvatarImage> _partnerAvatar;
    Ref<Text> _partnerName;
    Ref<Text> _dateText;
    Ref<Text> _priceText;
};

}  // namespace game
