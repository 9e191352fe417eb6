#pragma once

#include "items/inventory_tab_bar.h"

namespace game {

class InspectController;

// The menu's inventory section: what the player owns, the shop and the marketplace, each a tab, and the
// screens that open over them.
//
// The screens of the shop and the marketplace are templates of their own (UI/Shop, UI/Market). The section
// only initialises them, in its order, and does without those that its scene doesn't have.
class InventoryController : public TabController<InventoryController> {
public:
    void Init() override;
    // How many items are new.
    int GetNotificationsCount() const override;
    void NavigateToInventoryTab();
    // Opens the shop. Only while the section is open, which begins at the inventory tab: select it in the
    // sidebar first.
    void NavigateToShopTab();

    void OnRemoved() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    // The screens that open over the tabs, as far as the scene has them.
    std::vector<Ref<TabControllerBase>> ScreensOverTabs() const;
    // Loads the scene in which items are looked at in 3D, and hides the menu while that is open.
    Routine InitInspectController();
    void OnInspectOpenStateChanged(bool open);

    Ref<InventoryTabBar> _tabBar;
    Ref<TabControllerBase> _inventoryTabController;
    Ref<TabControllerBase> _shopTabController;
    Ref<TabControllerBase> _marketplaceTabController;
    Ref<TabControllerBase> _currencyController;
    Ref<TabControllerBase> _openCaseController;
    Ref<TabControllerBase> _openGiftController;
    Ref<TabControllerBase> _buyCaseController;
    Ref<TabControllerBase> _goldCurrencyController;
    Ref<TabControllerBase> _coinCurrencyController;
    Ref<TabControllerBase> _craftController;
    Ref<TabControllerBase> _itemSelectController;

    // The screen for looking at items; missing until its scene has loaded.
    Ref<InspectController> inspectController;
};

}  // namespace game
