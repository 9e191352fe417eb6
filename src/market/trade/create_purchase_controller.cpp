#include "market/trade/create_purchase_controller.h"

#include "backend/services/settings/orvex_settings_service.h"
#include "core/texts/localized_texts.h"
#include "engine/maths/maths.h"
#include "engine/text/format_text.h"
#include "inventory/inventory_manager.h"
#include "inventory/price_text.h"
#include "items/shop/gold_currency_controller.h"
#include "market/trade/market_price.h"
#include "ui/dialogs/dialogs.h"

namespace game {

REGISTER_CLASS(CreatePurchaseController);

void CreatePurchaseController::Init() {
    if (IsInitialized()) return;
    CreateRequestController::Init();
    for (const Ref<InputField>& field : {_priceField, _quantityField}) field->SetSelectsAll(true);
    _orderButton->Clicked.Add(this, &CreatePurchaseController::OnOrderClick);
    _invalidPriceText->SetText(
        FormatText(LocalizedTexts::Marketplace::PleaseEnterValidPrice(), PriceText::Format(LowestPrice())));
}

void CreatePurchaseController::Open(const TradeRef& trade) {
    if (IsOpen()) return;
    _trade = trade;
    Open();
}

void CreatePurchaseController::OnOpen() {
    CreateRequestController::OnOpen();
    ResetQuantity();
    ResetPrice();
    UpdateTotalAmount();
    for (const Ref<InputField>& field : {_priceField, _quantityField})
        field->ValueChanged.Add(this, &CreatePurchaseController::OnTyped);
    _priceField->EditEnded.Add(this, &CreatePurchaseController::OnPriceEndEdit);
    _quantityField->EditEnded.Add(this, &CreatePurchaseController::OnQuantityEndEdit);
}

void CreatePurchaseController::OnClose() {
    CreateRequestController::OnClose();
    for (const Ref<InputField>& field : {_priceField, _quantityField})
        field->ValueChanged.Remove(this, &CreatePurchaseController::OnTyped);
    _priceField->EditEnded.Remove(this, &CreatePurchaseController::OnPriceEndEdit);
    _quantityField->EditEnded.Remove(this, &CreatePurchaseController::OnQuantityEndEdit);
    _trade = nullptr;
}

void CreatePurchaseController::SetWaitResponse(bool waiting) {
    CreateRequestController::SetWaitResponse(waiting);
    _orderButton->GetObject().SetActive(!waiting);
    _priceField->SetInteractable(!waiting);
    _quantityField->SetInteractable(!waiting);
}

void CreatePurchaseController::ResetQuantity() {
    _quantity = 1;
    _quantityField->SetText("1");
}

void CreatePurchaseController::ResetPrice() {
    _price = _trade->SalesCount > 0 ? _trade->SalePrice : 0;
    _priceField->SetText(PriceText::Format(_price));
}

void CreatePurchaseController::ShowTotal(float price, int32_t quantity) {
    _totalAmount = price * float(quantity);
    _totalAmountText->SetText(PriceText::Format(_totalAmount));
    _notEnoughFundsText->SetActive(!HasEnoughFunds());
    const bool isValid = price > OrvexMarketplaceService::Instance()->Settings()->MinCommission;
    _invalidPriceText->GetObject().SetActive(!isValid);
    _orderButton->SetInteractable(isValid && quantity > 0);
}

std::optional<float> CreatePurchaseController::ParsePrice(const std::string& text) {
    const std::optional<float> value = ParseFloat(text);
    if (!value || *value < 0) return std::nullopt;
    return ToHundredths(*value);
}

void CreatePurchaseController::OnTyped(const std::string& text) {
    if (_priceField->IsEditing()) ShowTotal(ParsePrice(text).value_or(0), _quantity);
    if (_quantityField->IsEditing()) ShowTotal(_price, IsValidQuantity(text) ? *ParseInt(text) : 0);
}

void CreatePurchaseController::OnPriceEndEdit(const std::string& text) {
    if (const std::optional<float> value = ParsePrice(text)) {
        _price = *value;
        _priceField->SetText(PriceText::Format(_price));
    } else {
        ResetPrice();
    }
    UpdateTotalAmount();
}

bool CreatePurchaseController::IsValidQuantity(const std::string& text) {
    const std::optional<int32_t> value = ParseInt(text);
    return value && *value > 0 &&
           *value <=
               OrvexSettingsService::Instance()->GetIntSetting("marketplace.purchase.max.quantity", 1000);
}

void CreatePurchaseController::OnQuantityEndEdit(const std::string& text) {
    if (IsValidQuantity(text)) {
        _quantity = *ParseInt(text);
    } else {
        ResetQuantity();
    }
    UpdateTotalAmount();
}

bool CreatePurchaseController::HasEnoughFunds() const {
    const float gold = InventoryManager::Instance()->GetGoldAmount();
    return gold >= _totalAmount || Approximately(gold, _totalAmount);
}

void CreatePurchaseController::OnOrderClick() {
    if (HasEnoughFunds()) return CreateRequest();
    GoldCurrencyController::Instance()->Open(_totalAmount - InventoryManager::Instance()->GetGoldAmount());
}

void CreatePurchaseController::CreateRequest() {
    Logger().Info(FormatText("Creating Purchase Request {0} {1}", _price, _quantity));
    if (OrvexMarketplaceService::Instance()->GetOpenPurchaseRequest(_trade->ItemDefinitionId)) {
        Dialogs::Message(LocalizedTexts::Common::Error(),
                         LocalizedTexts::Marketplace::DuplicatPurchaseRequest(), nullptr);
        return;
    }
    Send([item = _trade->ItemDefinitionId, price = _price, quantity = _quantity] {
        return OrvexMarketplaceService::Instance()->CreatePurchaseRequest(item, price, quantity);
    });
}

void CreatePurchaseController::VisitFields(FieldVisitor& visit) {
    CreateRequestController::VisitFields(visit);
    visit(FIELD(_priceField));
    visit(FIELD(_quantityField));
    visit(FIELD(_totalAmountText));
    visit(FIELD(_notEnoughFundsText));
    visit(FIELD(_invalidPriceText));
    visit(FIELD(_orderButton));
}

}  // namespace game
