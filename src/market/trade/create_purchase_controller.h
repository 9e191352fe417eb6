#pragma once

#include "engine/widgets/input_field.h"
#include "market/market_refs.h"
#include "market/trade/create_request_controller.h"

namespace game {

// Where the player orders items of a trade: they set what they pay for each, and how many they want.
class CreatePurchaseController : public CreateRequestController<CreatePurchaseController> {
public:
    void Init() override;
    using TabController::Open;
    // Opens the screen with one item at the lowest price of the moment.
    void Open(const TradeRef& trade);

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;
    const char* LogTag() const override { return "CreatePurchaseController"; }
    void SetWaitResponse(bool waiting) override;

private:
    void OnOrderClick();
    void CreateRequest();
    void OnTyped(const std::string& text);
    void OnPriceEndEdit(const std::string& text);
    void OnQuantityEndEdit(const std::string& text);
    void ResetPrice();
    void ResetQuantity();
    void UpdateTotalAmount() { ShowTotal(_price, _quantity); }
    void ShowTotal(float price, int32_t quantity);
    // The price that a player has typed, to the hundredth; none for what can't be one.
    static std::optional<float> ParsePrice(const std::string& text);
    static bool IsValidQuantity(const std::string& text);
    bool HasEnoughFunds() const;

    Ref<InputField> _priceField;
    Ref<InputField> _quantityField;
    Ref<Text> _totalAmountText;
    Ref<Object> _notEnoughFundsText;
    // Says which prices can be offered.
    Ref<Text> _invalidPriceText;
    Ref<Button> _orderButton;

    TradeRef _trade;
    // The price of one item.
    float _price = 0;
    int32_t _quantity = 1;
    float _totalAmount = 0;
};

}  // namespace game
