#include "market/trade/trade_purchases_view.h"

#include "core/texts/localized_texts.h"
#include "engine/text/format_text.h"
#include "inventory/price_text.h"

namespace game {

REGISTER_CLASS(TradePurchasesView);

void TradePurchasesView::SetTrade(const OrvexMarketplaceTrade& trade) {
    const bool hasPurchases = trade.PurchasesCount > 0;
    _priceText->GetObject().SetActive(hasPurchases);
    if (!hasPurchases) return _text->SetText(LocalizedTexts::Marketplace::PurchaseRequestsIsEmpty());
    _priceText->SetText(PriceText::FormatGold(trade.PurchasePrice));
    _text->SetText(FormatText(LocalizedTexts::Marketplace::PurchaseRequests(), trade.PurchasesCount));
}

void TradePurchasesView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_text));
    visit(FIELD(_priceText));
    visit(FIELD(_orderButton));
}

}  // namespace game
