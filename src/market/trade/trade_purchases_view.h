#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "market/market_refs.h"
#include "ui/view.h"

namespace game {

// How many want to buy the item of a trade, and what the best of them pays.
class TradePurchasesView : public View {
public:
    void SetTrade(const OrvexMarketplaceTrade& trade);
    const Ref<Button>& OrderButton() const { return _orderButton; }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _text;
    Ref<Text> _priceText;
    Ref<Button> _orderButton;
};

}  // namespace game
