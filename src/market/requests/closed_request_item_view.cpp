#include "market/requests/closed_request_item_view.h"

#include "core/texts/date_time_formatter.h"
#include "core/texts/rich_text_filter.h"
#include "inventory/price_text.h"

namespace game {

REGISTER_CLASS(ClosedRequestItemView);

void ClosedRequestItemView::SetRequest(const OrvexMarketplaceClosedRequest& request) {
    SetDefinition(*request.Definition);
    const bool hasPartner =
        request.Reason == OrvexMarketplaceClosingReason::SuccessTransaction && request.Partner;
    _partnerAvatar->GetObject().SetActive(hasPartner);
    _partnerName->GetObject().SetActive(hasPartner);
    if (hasPartner) {
        _partnerAvatar->SetPlayer(request.Partner);
        _partnerName->SetText(RichTextFilter::StripTags(request.Partner->Name.Get()));
    }
    _dateText->SetText(DateTimeFormatter::FormatDate(request.CloseDate));
    _priceText->SetText(PriceText::Format(request.Price));
}

void ClosedRequestItemView::VisitFields(FieldVisitor& visit) {
    InventoryItemView::VisitFields(visit);
    visit(FIELD(_partnerAvatar));
    visit(FIELD(_partnerName));
    visit(FIELD(_dateText));
    visit(FIELD(_priceText));
}

}  // namespace game
