#include "items/shop/shop_main_tab_controller.h"

namespace game {

REGISTER_CLASS(ShopTabBar);
REGISTER_CLASS(ShopMainTabController);

void ShopTabBar::VisitFields(FieldVisitor& visit) {
    TabBar::VisitFields(visit);
    visit(FIELD(_shopTabButton));
    visit(FIELD(_packTabButton));
    visit(FIELD(_promocodeTabButton));
}

void ShopMainTabController::Init() {
    if (IsInitialized()) return;
    TabController::Init();
    _shopTabBar->SetShopTabController(_shopTabController);
    _shopTabBar->SetPacksTabController(_packsTabController);
    _shopTabBar->SetPromocodeTabController(_promocodeTabController);
}

void ShopMainTabController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_shopTabBar));
    visit(FIELD(_packsTabController));
    visit(FIELD(_shopTabController));
    visit(FIELD(_promocodeTabController));
}

}  // namespace game
