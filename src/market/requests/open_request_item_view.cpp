#include "market/requests/open_request_item_view.h"

#include "core/texts/localized_texts.h"
#include "engine/text/format_text.h"
#include "inventory/price_text.h"

namespace game {

REGISTER_CLASS(OpenRequestItemView);

void OpenRequestItemView::SetRequest(const RequestRef& request) {
    SetDefinition(*request->Definition);
    const int32_t count = request->IsPurchaseRequest() ? request->Quantity.load() : 1;
    _countText->SetText(FormatText(LocalizedTexts::Marketplace::QuantityPcs(), count));
    _priceText->SetText(PriceText::Format(request->Price));
    _progressIndicator->SetActive(
        bool(std::dynamic_pointer_cast<OrvexMarketplaceProcessingRequest>(request)));
}

void OpenRequestItemView::VisitFields(FieldVisitor& visit) {
    InventoryItemView::VisitFields(visit);
    visit(FIELD(_countText));
    visit(FIELD(_priceText));
    visit(FIELD(_progressIndicator));
}

}  // namespace game
