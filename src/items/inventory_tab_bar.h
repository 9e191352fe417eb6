#pragma once

#include "ui/tabs/tab_controller.h"

namespace game {

// The tabs of the inventory section. One without a screen isn't offered.
class InventoryTabBar : public TabBar {
public:
    void SetInventoryTabController(const Ref<TabControllerBase>& controller);
    void SetShopTabController(const Ref<TabControllerBase>& controller);
    void SetMarketplaceTabController(const Ref<TabControllerBase>& controller);

    void VisitFields(FieldVisitor& visit) override;

private:
    void AddIfPresent(const Ref<TabButton>& button, const Ref<TabControllerBase>& controller);

    Ref<TabButton> _inventoryButton;
    Ref<TabButton> _shopButton;
    Ref<TabButton> _marketPlaceButton;
};

}  // namespace game
