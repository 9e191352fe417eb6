#include "market/trade/trade_sale_item_view.h"

#include "core/texts/localized_texts.h"
#include "inventory/inventory_manager.h"
#include "inventory/price_text.h"

namespace game {

REGISTER_CLASS(TradeSaleItemView);

void TradeSaleItemView::OnCreate() {
    _buyButton->Clicked.Add(this, &TradeSaleItemView::OnBuyClick);
    _cancelButton->Clicked.Add(this, &TradeSaleItemView::OnCancelClick);
    initialBackgroundColor = _backgroundImage->GetColour();
}

void TradeSaleItemView::SetRequest(const OpenRequestRef& shown, const ClosedRequestRef& closed) {
    request = shown;
    _avatarImage->SetPlayer(request->Creator);
    _inventoryItemNameText->SetText(
        InventoryManager::Instance()->GetDisplayNameWithTags(*request->Definition));
    _priceText->SetText(PriceText::FormatGold(request->Price));
    const bool isOwn = request->Creator->IsLocal();
    _backgroundImage->SetColour(isOwn ? _localPlayerColor : initialBackgroundColor);
    _buyButton->GetObject().SetActive(!closed && !isOwn);
    _cancelButton->GetObject().SetActive(!closed && isOwn);
    _closedText->GetObject().SetActive(bool(closed));
    if (closed) _closedText->SetText(GetClosedText(*closed));
}

std::string TradeSaleItemView::GetClosedText(const OrvexMarketplaceClosedRequest& closed) {
    using Reason = OrvexMarketplaceClosingReason;
    switch (closed.Reason) {
        case Reason::SuccessTransaction:
            return LocalizedTexts::Marketplace::Sold();
        case Reason::NotEnoughFunds:
        case Reason::Cancelled:
        case Reason::SaleRequestNotFound:
            return LocalizedTexts::Marketplace::Canceled();
        case Reason::None:
            break;
    }
    return "None";
}

void TradeSaleItemView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_backgroundImage));
    visit(FIELD(_avatarImage));
    visit(FIELD(_inventoryItemNameText));
    visit(FIELD(_priceText));
    visit(FIELD(_buyButton));
    visit(FIELD(_cancelButton));
    visit(FIELD(_closedText));
    visit(FIELD(_localPlayerColor));
}

}  // namespace game
