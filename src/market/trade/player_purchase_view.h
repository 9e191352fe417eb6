#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "market/market_refs.h"
#include "ui/view.h"

namespace game {

// The player's own order in a trade.
class PlayerPurchaseView : public View {
public:
    // Shows their open order, one that is being made or cancelled, or none. Exception "Expected Purchase
    // Request" for a sale.
    void SetPurchaseRequest(const RequestRef& request);
    // The button that takes the order back; shown with an open one.
    const Ref<Button>& CancelButton() const { return _cancelButton; }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Object> _emptyState;
    Ref<Text> _text;
    Ref<Text> _priceText;
    Ref<Button> _cancelButton;
    Ref<Object> _processingState;
};

}  // namespace game
