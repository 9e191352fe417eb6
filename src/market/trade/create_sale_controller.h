#pragma once

#include "engine/widgets/input_field.h"
#include "items/cells/inventory_item_view.h"
#include "market/trade/create_request_controller.h"

namespace game {

// Where the player puts an item up for sale. They set what a buyer pays; the marketplace keeps its
// commission.
class CreateSaleController : public CreateRequestController<CreateSaleController> {
public:
    // The limit below which a price has to be.
    static constexpr int MaxPrice = 1000000;

    void Init() override;
    using TabController::Open;
    void Open(const InventoryItemRef& item);

    // The marketplace's commission by its settings, to the hundredth, as the back end counts it.
    static float GetCommission(float price);
    static float GetReceivedPrice(float price);
    // Whether something is left for the seller.
    static bool IsValidPrice(float price);
    // The price that a player has typed, to the hundredth; 0 for what is no number.
    static float ParsePrice(const std::string& text);

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;
    const char* LogTag() const override { return "CreateSaleController"; }
    void SetWaitResponse(bool waiting) override;
    std::string LostLineText() const override;

private:
    void OnCreateHandler();
    void OnPriceChanged(const std::string& text);
    void OnPriceEndEdit(const std::string& text);
    void UpdatePriceView();
    // What the seller gets for a price, and whether it can be one.
    void ShowOutcome(float price);

    Ref<InventoryItemView> _inventoryItemView;
    Ref<InputField> _priceWithCommissionField;
    // How much the seller gets; nobody types into it.
    Ref<InputField> _priceField;
    Ref<Text> _youReceivePriceText;
    // Says which prices can be asked.
    Ref<Text> _invalidPriceState;
    Ref<Button> _createButton;

    InventoryItemRef _inventoryItem;
    // The last valid price, commission included; 0 until there is one.
    float _price = 0;
};

}  // namespace game
