#include "market/trades/trade_item_view.h"

#include "core/texts/localized_texts.h"
#include "engine/maths/maths.h"
#include "engine/text/format_text.h"
#include "inventory/price_text.h"

namespace game {

REGISTER_CLASS(TradeItemView);

// So that its animation begins anew.
static void ShowAgain(Object& object) {
    object.SetActive(false);
    object.SetActive(true);
}

void TradeItemView::SetTrade(const OrvexMarketplaceTrade& trade) {
    SetDefinition(*trade.Definition);
    SetSalesCount(trade.SalesCount);
    ShowPrice(trade.SalePrice);
    _arrow->SetActive(false);
}

void TradeItemView::SetUpdatedTrade(const OrvexMarketplaceTrade& trade) {
    SetDefinition(*trade.Definition);
    if (trade.SalesCount != salesCount) {
        SetSalesCount(trade.SalesCount);
        ShowAgain(_countText->GetObject());
    }
    if (Approximately(trade.SalePrice, salePrice)) return;
    _arrow->SetLocalAngles({0, 0, trade.SalePrice > salePrice ? 0.0f : 180.0f});
    ShowPrice(trade.SalePrice);
    if (salesCount > 0) ShowAgain(*_arrow);
}

void TradeItemView::SetSalesCount(int32_t count) {
    salesCount = count;
    _countText->SetText(count < 1 ? LocalizedTexts::Marketplace::NoSales()
                                  : FormatText(LocalizedTexts::Marketplace::QuantityPcs(), count));
}

void TradeItemView::ShowPrice(float price) {
    salePrice = price;
    _priceText->GetObject().SetActive(salesCount > 0);
    if (salesCount > 0) _priceText->SetText(PriceText::Format(price));
}

void TradeItemView::VisitFields(FieldVisitor& visit) {
    InventoryItemView::VisitFields(visit);
    visit(FIELD(_countText));
    visit(FIELD(_priceText));
    visit(FIELD(_arrow));
}

}  // namespace game
