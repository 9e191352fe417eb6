/*
 * Runs the dialog that offers one inventory item for sale: typed text becomes a price, the
 * seller's share after commission is shown beside it, and the offer goes to the marketplace. While
 * the player types, ShowOutcome previews the text without touching _price. When editing ends, a
 * valid value is stored in _price, and that is what OnCreateHandler sends. The price arithmetic is
 * static and reads the service's settings anew at each call.
 */
#include "market/trade/create_sale_controller.h"

#include "backend/services/inventory/orvex_inventory_service.h"
#include "core/texts/localized_texts.h"
#include "engine/maths/maths.h"
#include "engine/text/format_text.h"
#include "inventory/price_text.h"
#include "market/trade/market_price.h"

namespace game {

REGISTER_CLASS(CreateSaleController);

static std::shared_ptr<const OrvexMarketplaceSettings> Settings() {
    return OrvexMarketplaceService::Instance()->Settings();
}

// CommissionPercent is a fraction of the price and MinCommission the floor. With 0.2 and 0.01, a
// price of 10 costs 2, while 0.02 gives 0.004, which rounds to 0, so 0.01 is taken instead.
float CreateSaleController::GetCommission(float price) {
    const auto settings = Settings();
    return std::max(ToHundredths(settings->CommissionPercent * price), settings->MinCommission);
}

float CreateSaleController::GetReceivedPrice(float price) {
    return ToHundredths(price - GetCommission(price));
}

// With a MinCommission of 0.01, a price of 0.01 leaves nothing and fails. So does 0, which is what
// ParsePrice makes of unreadable text.
bool CreateSaleController::IsValidPrice(float price) {
    return price - GetCommission(price) > 0 && price < float(MaxPrice);
}

float CreateSaleController::ParsePrice(const std::string& text) {
    // The product is taken in double before it is rounded: "0.125" gives 12.5, then 13 and so
    // 0.13, where ToHundredths would take the even 12.
    return float(RoundAwayFromZero(double(ParseFloat(text).value_or(0)) * 100) / 100);
}

void CreateSaleController::Init() {
    if (IsInitialized()) return;
    CreateRequestController::Init();
    _priceField->SetInteractable(false);
    _priceWithCommissionField->SetSelectsAll(true);
    _createButton->Clicked.Add(this, &CreateSaleController::OnCreateHandler);
    _youReceivePriceText->SetText(
        FormatText(LocalizedTexts::Marketplace::YouReceivePrice(), int(Settings()->CommissionPercent * 100)));
    _invalidPriceState->SetText(
        FormatText(Term("Marketplace/SalePrices")(), PriceText::Format(LowestPrice()), MaxPrice - 1));
}

void CreateSaleController::Open(const InventoryItemRef& item) {
    if (IsOpen()) return;
    // Set before Open, because OnOpen dereferences it. A call while the dialog is open has
    // returned above and keeps the earlier item.
    _inventoryItem = item;
    Open();
}

void CreateSaleController::OnOpen() {
    CreateRequestController::OnOpen();
    _price = 0;
    _inventoryItemView->SetDefinition(*_inventoryItem->Definition);
    UpdatePriceView();
    _priceWithCommissionField->ValueChanged.Add(this, &CreateSaleController::OnPriceChanged);
    _priceWithCommissionField->EditEnded.Add(this, &CreateSaleController::OnPriceEndEdit);
}

void CreateSaleController::OnClose() {
    CreateRequestController::OnClose();
    _priceWithCommissionField->ValueChanged.Remove(this, &CreateSaleController::OnPriceChanged);
    _priceWithCommissionField->EditEnded.Remove(this, &CreateSaleController::OnPriceEndEdit);
}

void CreateSaleController::SetWaitResponse(bool waiting) {
    CreateRequestController::SetWaitResponse(waiting);
    _createButton->GetObject().SetActive(!waiting);
    _priceWithCommissionField->SetInteractable(!waiting);
}

void CreateSaleController::UpdatePriceView() {
    _priceWithCommissionField->SetText(PriceText::Format(IsValidPrice(_price) ? _price : 0));
    ShowOutcome(_price);
}

void CreateSaleController::ShowOutcome(float price) {
    const bool isValid = IsValidPrice(price);
    _priceField->SetText(PriceText::Format(isValid ? GetReceivedPrice(price) : 0));
    _createButton->SetInteractable(isValid);
    _invalidPriceState->GetObject().SetActive(!isValid);
}

void CreateSaleController::OnPriceChanged(const std::string& text) {
    // UpdatePriceView writes into this field too; the check keeps that from being taken for
    // typing.
    if (_priceWithCommissionField->IsEditing()) ShowOutcome(ParsePrice(text));
}

void CreateSaleController::OnPriceEndEdit(const std::string& text) {
    if (!ParseFloat(text)) Logger().Info("\"" + text + "\" is no price");
    const float value = ParsePrice(text);
    // An invalid value leaves _price alone, so UpdatePriceView puts the last valid one back: after
    // 5, typing 0 shows 5 again.
    if (IsValidPrice(value)) _price = value;
    UpdatePriceView();
}

void CreateSaleController::OnCreateHandler() {
    // Captured by value, so the request doesn't depend on members that a later opening replaces.
    Send([item = _inventoryItem->Id, price = _price] {
        return OrvexMarketplaceService::Instance()->CreateSaleRequest(item, price);
    });
}

std::string CreateSaleController::LostLineText() const {
    // An item that is for sale has left the inventory.
    if (!OrvexInventoryService::Instance()->IsInventoryItemExists(_inventoryItem->Id)) return "";
    return Term("Marketplace/NothingWasSold")();
}

void CreateSaleController::VisitFields(FieldVisitor& visit) {
    CreateRequestController::VisitFields(visit);
    visit(FIELD(_inventoryItemView));
    visit(FIELD(_priceWithCommissionField));
    visit(FIELD(_priceField));
    visit(FIELD(_youReceivePriceText));
    visit(FIELD(_invalidPriceState));
    visit(FIELD(_createButton));
}

}  // namespace game
