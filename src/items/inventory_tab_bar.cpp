#include "items/inventory_tab_bar.h"

namespace game {

REGISTER_CLASS(InventoryTabBar);

void InventoryTabBar::SetInventoryTabController(const Ref<TabControllerBase>& controller) {
    Add(_inventoryButton, controller);
}

void InventoryTabBar::SetShopTabController(const Ref<TabControllerBase>& controller) {
    Add(_shopButton, controller);
}

void InventoryTabBar::SetMarketplaceTabController(const Ref<TabControllerBase>& controller) {
    Add(_marketPlaceButton, controller);
}

void InventoryTabBar::VisitFields(FieldVisitor& visit) {
    TabBar::VisitFields(visit);
    visit(FIELD(_inventoryButton));
    visit(FIELD(_shopButton));
    visit(FIELD(_marketPlaceButton));
}

}  // namespace game
