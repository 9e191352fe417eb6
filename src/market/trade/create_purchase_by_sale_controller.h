#pragma once

#include "engine/widgets/control.h"
#include "items/cells/inventory_item_view.h"
#include "market/market_refs.h"
#include "market/trade/create_request_controller.h"

namespace game {

// Asks whether the player wants to buy an offer, and buys it.
class CreatePurchaseBySaleController : public CreateRequestController<CreatePurchaseBySaleController> {
public:
    void Init() override;
    using TabController::Open;
    // Opens the question for an offer. Exception "Expected Sale Request" for a purchase.
    void Open(const OpenRequestRef& saleRequest);

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;
    const char* LogTag() const override { return "CreatePurchaseController"; }
    // False: the item is bought only once the request has closed.
    bool ClosesWhenListed() const override { return false; }
    void SetWaitResponse(bool waiting) override;

private:
    void OnOrderClick();
    void CreateRequest();
    bool HasEnoughFunds() const;

    Ref<InventoryItemView> _inventoryItemView;
    Ref<Text> _priceText;
    Ref<Object> _notEnoughFundsText;
    Ref<Button> _orderButton;

    OpenRequestRef _saleRequest;
};

}  // namespace game
