#pragma once

#include "ui/tabs/tab_controller.h"

namespace game {

// The tabs of the shop.
class ShopTabBar : public TabBar {
public:
    void SetShopTabController(const Ref<TabControllerBase>& tab) { Add(_shopTabButton, tab); }
    void SetPacksTabController(const Ref<TabControllerBase>& tab) { Add(_packTabButton, tab); }
    void SetPromocodeTabController(const Ref<TabControllerBase>& tab) { Add(_promocodeTabButton, tab); }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<TabButton> _shopTabButton;
    Ref<TabButton> _packTabButton;
    Ref<TabButton> _promocodeTabButton;
};

// The shop: single items, whole collections, and codes. It always opens at the items; the tab that was open
// stays so behind it while the player is elsewhere.
class ShopMainTabController : public TabController<ShopMainTabController> {
public:
    void Init() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override { _shopTabBar->SelectDefaultTab(); }
    void OnClose() override {}

private:
    Ref<ShopTabBar> _shopTabBar;
    Ref<TabControllerBase> _packsTabController;
    Ref<TabControllerBase> _shopTabController;
    Ref<TabControllerBase> _promocodeTabController;
};

}  // namespace game
