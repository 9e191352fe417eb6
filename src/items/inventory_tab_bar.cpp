/*
 * Ties the buttons of the inventory section's bar to the screens they open; a null controller is a
 * valid argument to the setters and hides its button instead.
 */
#include "items/inventory_tab_bar.h"

namespace game {

REGISTER_CLASS(InventoryTabBar);

void InventoryTabBar::SetInventoryTabController(const Ref<TabControllerBase>& controller) {
    AddIfPresent(_inventoryButton, controller);
}

void InventoryTabBar::SetShopTabController(const Ref<TabControllerBase>& controller) {
    AddIfPresent(_shopButton, controller);
}

void InventoryTabBar::SetMarketplaceTabController(const Ref<TabControllerBase>& controller) {
    AddIfPresent(_marketPlaceButton, controller);
}

void InventoryTabBar::AddIfPresent(const Ref<TabButton>& button, const Ref<TabControllerBase>& controller) {
    if (controller) {
        Add(button, controller);
    } else {
        // The bar isn't told of this button either, so it has no tab without a screen.
        button->Hide();
    }
}

void InventoryTabBar::VisitFields(FieldVisitor& visit) {
    TabBar::VisitFields(visit);
    visit(FIELD(_inventoryButton));
    visit(FIELD(_shopButton));
    visit(FIELD(_marketPlaceButton));
}

}  // namespace game
