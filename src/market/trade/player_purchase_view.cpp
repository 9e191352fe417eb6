/*
 * Shows the player's order in one of three states, chosen by a single pointer: none, open, or in
 * processing. SetPurchaseRequest switches the parts by the pointer and its dynamic type and then
 * fills the texts, so a new call replaces what the last one showed.
 */
#include "market/trade/player_purchase_view.h"

#include "core/texts/localized_texts.h"
#include "engine/text/format_text.h"
#include "inventory/price_text.h"

namespace game {

REGISTER_CLASS(PlayerPurchaseView);

void PlayerPurchaseView::SetPurchaseRequest(const RequestRef& request) {
    _emptyState->SetActive(!request);
    _text->GetObject().SetActive(bool(request));
    _priceText->GetObject().SetActive(bool(request));
    // The cast of a null pointer is null, so without an order both this button and the processing
    // state are hidden.
    _cancelButton->GetObject().SetActive(
        bool(std::dynamic_pointer_cast<OrvexMarketplaceOpenRequest>(request)));
    _processingState->SetActive(bool(std::dynamic_pointer_cast<OrvexMarketplaceProcessingRequest>(request)));
    if (!request) return;
    if (request->IsSaleRequest()) throw Exception("Expected Purchase Request");
    _text->SetText(FormatText(LocalizedTexts::Marketplace::YouPurchaseRequest(), request->Quantity.load()));
    _priceText->SetText(PriceText::FormatGold(request->Price));
}

void PlayerPurchaseView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_emptyState));
    visit(FIELD(_text));
    visit(FIELD(_priceText));
    visit(FIELD(_cancelButton));
    visit(FIELD(_processingState));
}

}  // namespace game
