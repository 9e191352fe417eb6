/*
 * Runs the inventory section: it sets up the tab bar and the screens that open over the tabs,
 * loads the inspect scene beside the menu, and swaps the two when inspecting begins or ends. Init
 * does the wiring once and subscribes to the inventory manager, whose two events both raise a
 * notification about new items; OnRemoved takes those subscriptions back. Opening the section
 * starts at the inventory tab, and closing it unselects the tab and closes the screens over it.
 */
#include "items/inventory_controller.h"

#include "core/assets/resource_paths.h"
#include "engine/objects/scene.h"
#include "inventory/inventory_manager.h"
#include "items/inspect/inspect_controller.h"
#include "ui/canvas_utils.h"
#include "ui/dialogs/backend_action_runner.h"

namespace game {

REGISTER_CLASS(InventoryController);

void InventoryController::Init() {
    // A second pass would add the event handlers twice and load the inspect scene again.
    if (IsInitialized()) return;
    TabController::Init();
    if (_currencyController) _currencyController->Init();
    for (const Ref<TabControllerBase>& screen : ScreensOverTabs()) screen->Init();
    _tabBar->SetInventoryTabController(_inventoryTabController);
    // Beside the section, so that it can cover the others.
    _itemSelectController->GetObject().SetParent(GetObject().Parent());
    _itemSelectController->Init();
    _tabBar->SetShopTabController(_shopTabController);
    _tabBar->SetMarketplaceTabController(_marketplaceTabController);
    // Init doesn't wait for the scene, so inspectController can still be null after it has
    // returned.
    BackendActionRunner::RunRoutine(InitInspectController());

    InventoryManager& inventory = *InventoryManager::Instance();
    inventory.NewItemsCountUpdatedEvent.Add(this, &InventoryController::RaiseNewNotification);
    inventory.InventoryItemsUpdatedEvent.Add(this, &InventoryController::RaiseNewNotification);
}

std::vector<Ref<TabControllerBase>> InventoryController::ScreensOverTabs() const {
    std::vector<Ref<TabControllerBase>> screens = {_openCaseController,     _openGiftController,
                                                   _buyCaseController,      _goldCurrencyController,
                                                   _coinCurrencyController, _craftController};
    // A screen that the scene lacks is a null field. With two of the six unset, four remain, in
    // the order above, and callers can use them without a check.
    std::erase(screens, nullptr);
    return screens;
}

Routine InventoryController::InitInspectController() {
    Scenes::LoadAdditive(ResourcePaths::InspectScene);
    // The search below waits one step of the routine, so that the scene has time to bring in its
    // objects.
    co_yield nullptr;
    inspectController = Scenes::FindComponent<InspectController>();
    inspectController->Init();
    inspectController->GetObject().SetActive(false);
    // Added after the screen has been set up and hidden, so that none of that reaches the menu.
    inspectController->OpenStateChangedEvent.Add(this, &InventoryController::OnInspectOpenStateChanged);
}

// The active scene and the menu's canvas change together: while an item is inspected the whole
// canvas is off, not just this section.
void InventoryController::OnInspectOpenStateChanged(bool open) {
    const Ref<Canvas> menu = CanvasUtils::GetCanvas(GetObject());
    Scenes::SetActive(open ? inspectController->GetObject().GetScene() : menu->GetObject().GetScene());
    menu->GetObject().SetActive(!open);
}

int InventoryController::GetNotificationsCount() const {
    return InventoryManager::Instance()->GetNewItemsCount();
}

void InventoryController::NavigateToInventoryTab() {
    // These two are hidden directly, before the bar selects the inventory. Either may be null.
    for (const Ref<TabControllerBase>* tab : {&_shopTabController, &_marketplaceTabController}) {
        if (*tab) (*tab)->GetObject().SetActive(false);
    }
    _tabBar->Select(_inventoryTabController);
}

void InventoryController::NavigateToShopTab() {
    if (_shopTabController) _tabBar->Select(_shopTabController);
}

void InventoryController::OnOpen() {
    NavigateToInventoryTab();
    _currencyController->Open();
}

void InventoryController::OnClose() {
    _tabBar->Unselect();
    _currencyController->Close();
    // Otherwise they would still be there at the next visit.
    for (const Ref<TabControllerBase>& screen : ScreensOverTabs()) screen->Close();
}

void InventoryController::OnRemoved() {
    TabController::OnRemoved();
    // The manager may be gone before the section is; then there is nothing to unsubscribe from.
    if (!InventoryManager::IsInitialized()) return;
    InventoryManager& inventory = *InventoryManager::Instance();
    inventory.NewItemsCountUpdatedEvent.Remove(this, &InventoryController::RaiseNewNotification);
    inventory.InventoryItemsUpdatedEvent.Remove(this, &InventoryController::RaiseNewNotification);
}

// inspectController is left out, because InitInspectController finds it at run time.
void InventoryController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_tabBar));
    visit(FIELD(_inventoryTabController));
    visit(FIELD(_shopTabController));
    visit(FIELD(_marketplaceTabController));
    visit(FIELD(_currencyController));
    visit(FIELD(_openCaseController));
    visit(FIELD(_openGiftController));
    visit(FIELD(_buyCaseController));
    visit(FIELD(_goldCurrencyController));
    visit(FIELD(_coinCurrencyController));
    visit(FIELD(_craftController));
    visit(FIELD(_itemSelectController));
}

}  // namespace game
