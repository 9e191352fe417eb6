#include "market/trade/create_purchase_by_sale_controller.h"

#include "inventory/inventory_manager.h"
#include "inventory/price_text.h"
#include "items/shop/gold_currency_controller.h"

namespace game {

REGISTER_CLASS(CreatePurchaseBySaleController);

void CreatePurchaseBySaleController::Init() {
    if (IsInitialized()) return;
    CreateRequestController::Init();
    _orderButton->Clicked.Add(this, &CreatePurchaseBySaleController::OnOrderClick);
}

void CreatePurchaseBySaleController::Open(const OpenRequestRef& saleRequest) {
    if (saleRequest->IsPurchaseRequest()) throw Exception("Expected Sale Request");
    // An open screen would show one price and pay another.
    if (IsOpen()) return;
    _saleRequest = saleRequest;
    Open();
}

void CreatePurchaseBySaleController::OnOpen() {
    CreateRequestController::OnOpen();
    _inventoryItemView->SetDefinition(*_saleRequest->Definition);
    _priceText->SetText(PriceText::Format(_saleRequest->Price));
    _notEnoughFundsText->SetActive(!HasEnoughFunds());
}

void CreatePurchaseBySaleController::OnClose() {
    CreateRequestController::OnClose();
    _saleRequest = nullptr;
}

void CreatePurchaseBySaleController::SetWaitResponse(bool waiting) {
    CreateRequestController::SetWaitResponse(waiting);
    _orderButton->GetObject().SetActive(!waiting);
}

bool CreatePurchaseBySaleController::HasEnoughFunds() const {
    return InventoryManager::Instance()->GetGoldAmount() >= _saleRequest->Price;
}

void CreatePurchaseBySaleController::OnOrderClick() {
    if (HasEnoughFunds()) return CreateRequest();
    const float gold = InventoryManager::Instance()->GetGoldAmount();
    GoldCurrencyController::Instance()->Open(_saleRequest->Price - gold);
}

void CreatePurchaseBySaleController::CreateRequest() {
    Logger().Info("Creating purchase request by sale request");
    Send([sale = _saleRequest] {
        return OrvexMarketplaceService::Instance()->CreatePurchaseRequestBySale(sale);
    });
}

void CreatePurchaseBySaleController::VisitFields(FieldVisitor& visit) {
    CreateRequestController::VisitFields(visit);
    visit(FIELD(_inventoryItemView));
    visit(FIELD(_priceText));
    visit(FIELD(_notEnoughFundsText));
    visit(FIELD(_orderButton));
}

}  // namespace game
