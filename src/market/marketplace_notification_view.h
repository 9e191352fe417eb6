#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "market/market_refs.h"
#include "ui/view.h"

namespace game {

// A notice over the menu: something of the player's has been sold, or something that they wanted is theirs.
// It goes by itself.
class MarketplaceNotificationView : public View {
public:
    // Shows how a request has ended. One without a deal changes nothing.
    void Show(const OrvexMarketplaceClosedRequest& request);
    // Shows the notice anew, above all else. One that is up already goes when its own time is over, with
    // whatever it shows by then.
    void Show() override;

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    // How long the notice is shown, in seconds.
    float _animationDuration = 4;
    Ref<RawImage> _inventoryItemImage;
    Ref<Text> _titleText;
    Ref<Text> _actionText;
    Ref<Text> _partnerDetailsText;
    Ref<Text> _priceText;
    Ref<Button> _closeButton;
};

}  // namespace game
