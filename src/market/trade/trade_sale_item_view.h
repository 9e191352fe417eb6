#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "market/market_refs.h"
#include "ui/avatar_image.h"
#include "ui/view.h"

namespace game {

// An offer: who sells, for how much, and the button to buy it, or to take it back if it is the player's own.
// What became of a closed one stands in place of the buttons.
class TradeSaleItemView : public View {
public:
    Action<const OpenRequestRef&> BuyHandler;
    Action<const OpenRequestRef&> CancelHandler;

    // Shows a sale. None as `closed` while it is open.
    void SetRequest(const OpenRequestRef& shown, const ClosedRequestRef& closed);
    static std::string GetClosedText(const OrvexMarketplaceClosedRequest& closed);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnBuyClick() { BuyHandler(request); }
    void OnCancelClick() { CancelHandler(request); }

    Ref<Image> _backgroundImage;
    Ref<AvatarImage> _avatarImage;
    Ref<Text> _inventoryItemNameText;
    Ref<Text> _priceText;
    Ref<Button> _buyButton;
    Ref<Button> _cancelButton;
    Ref<Text> _closedText;
    Colour _localPlayerColor = Colour::White;

    Colour initialBackgroundColor = Colour::White;
    OpenRequestRef request;
};

}  // namespace game
