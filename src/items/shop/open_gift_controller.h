#pragma once

#include "items/shop/opening_controller.h"

namespace game {

// What a gift may hold. The player opens it here.
class OpenGiftController : public OpeningController<OpenGiftController> {
public:
    using TabController::Open;
    // Opens the screen with a gift. ArgumentNullException for none.
    void Open(const InventoryItemRef& item);

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;
    const OrvexInventoryItemDefinition& Container() const override { return *giftItem->Definition; }
    Definitions GetDefinitions() const override;
    std::vector<int32_t> GetValues() const override;
    void OnButtonClick() override { OpenGift(); }
    void OnReceived(const InventoryItemRef& received) override;
    void OnResultShown(const InventoryItemRef& received) override;

private:
    Task<> OpenGift();

    Ref<Image> _giftIconImage;

    // The gift; none while the screen is closed.
    InventoryItemRef giftItem;
};

}  // namespace game
