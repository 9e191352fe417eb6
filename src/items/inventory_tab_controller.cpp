/*
 * Shows the player's items in a scrolling grid that follows the inventory while the tab is open.
 * OnOpen subscribes to the manager's item and currency events, and OnClose removes the same two
 * handlers. A tap on a cell opens the action menu at the pointer and ends the item's being new.
 */
#include "items/inventory_tab_controller.h"

#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"

namespace game {

REGISTER_CLASS(InventoryTabController);

void InventoryTabController::Init() {
    if (IsInitialized()) return;
    TabController::Init();
    _inventoryScrollView->Init();
    _inventoryScrollView->ItemSelectedHandler = {this, &InventoryTabController::OnItemClick};
}

void InventoryTabController::OnOpen() {
    InventoryManager& inventory = *InventoryManager::Instance();
    inventory.InventoryItemsUpdatedEvent.Add(this, &InventoryTabController::RefreshItems);
    inventory.CurrenciesUpdatedEvent.Add(this, &InventoryTabController::RefreshBlocked);
    // The events tell only of later changes, so the present state is fetched here, with what
    // changed while the tab was closed.
    RefreshBlocked();
    RefreshItems();
}

void InventoryTabController::OnClose() {
    if (!InventoryManager::IsInitialized()) return;
    InventoryManager& inventory = *InventoryManager::Instance();
    inventory.InventoryItemsUpdatedEvent.Remove(this, &InventoryTabController::RefreshItems);
    inventory.CurrenciesUpdatedEvent.Remove(this, &InventoryTabController::RefreshBlocked);
}

void InventoryTabController::RefreshPage() {
    // Keeps the list's content and order; RefreshItems is what fetches and sorts anew.
    _inventoryScrollView->RefreshViews();
}

OrvexInventoryItems InventoryTabController::GetItems() const {
    OrvexInventoryItems items = InventoryManager::Instance()->GetInventoryItems();
    InventoryExtension::Sort(items);
    return items;
}

void InventoryTabController::RefreshItems() {
    _inventoryScrollView->SetContent(GetItems());
}

void InventoryTabController::RefreshBlocked() {
    _inventoryBlockedHighlight->SetActive(InventoryManager::Instance()->IsInventoryBlocked());
}

void InventoryTabController::OnItemClick(const Ref<SkinItemView>& view, const InventoryItemRef& item,
                                         const PointerEvent* event) {
    InventoryManager& inventory = *InventoryManager::Instance();
    // Without a pointer event there is no position for the menu. In both cases the item stays new.
    if (!event || inventory.IsInventoryBlocked()) return;
    _popupMenu->Show(item, event->position);
    if (!InventoryExtension::IsNew(*item)) return;
    // Takes the mark off this cell at once, without waiting for the list to be refreshed.
    view->SetIsNew(false);
    inventory.SetNewFlag(*item);
}

void InventoryTabController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_inventoryScrollView));
    visit(FIELD(_inventoryBlockedHighlight));
    visit(FIELD(_popupMenu));
}

}  // namespace game
