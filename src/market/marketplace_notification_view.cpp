#include "market/marketplace_notification_view.h"

#include "core/texts/localized_texts.h"
#include "core/texts/rich_text_filter.h"
#include "inventory/inventory_manager.h"
#include "inventory/price_text.h"

namespace game {

REGISTER_CLASS(MarketplaceNotificationView);

using Texts = LocalizedTexts::Marketplace;

void MarketplaceNotificationView::OnCreate() {
    _closeButton->Clicked.Add([this] { Hide(); });
}

void MarketplaceNotificationView::Show() {
    Hide();
    View::Show();
    GetObject().SetAsLastSibling();
    CallLater(_animationDuration, &MarketplaceNotificationView::Hide);
}

void MarketplaceNotificationView::Show(const OrvexMarketplaceClosedRequest& request) {
    if (request.Reason != OrvexMarketplaceClosingReason::SuccessTransaction) return;
    InventoryManager& inventory = *InventoryManager::Instance();
    const bool isSale = request.IsSaleRequest();
    _inventoryItemImage->SetTexture(inventory.GetPreviewImage(*request.Definition));
    _titleText->SetColour(inventory.GetItemColor(*request.Definition));
    _titleText->SetText(inventory.GetDisplayName(*request.Definition));
    _actionText->SetText(isSale ? Texts::NotificationWasSold() : Texts::NotificationWasPurchased());
    const std::string details =
        isSale ? Texts::NotificationSaleDetails() : Texts::NotificationPurchaseDetails();
    const std::string partner =
        request.Partner ? RichTextFilter::StripTags(request.Partner->Name.Get()) + " " : "";
    _partnerDetailsText->SetText(partner + details + " ");
    _priceText->SetText(PriceText::FormatGold(request.Price));
    Show();
}

void MarketplaceNotificationView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_animationDuration));
    visit(FIELD(_inventoryItemImage));
    visit(FIELD(_titleText));
    visit(FIELD(_actionText));
    visit(FIELD(_partnerDetailsText));
    visit(FIELD(_priceText));
    visit(FIELD(_closeButton));
}

}  // namespace game
