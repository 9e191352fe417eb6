#pragma once

#include "items/actions/inventory_action_popup_menu.h"
#include "items/cells/inventory_lists.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// All that the player owns, in one grid. A tap on an item offers what can be done with it, unless they owe
// gold.
class InventoryTabController : public TabController<InventoryTabController> {
public:
    void Init() override;
    // All that the tab shows, in its order.
    OrvexInventoryItems GetItems() const;
    // Draws the cells again, where they are: after flags or properties of items have changed.
    void RefreshPage();

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void RefreshItems();
    void RefreshBlocked();
    void OnItemClick(const Ref<SkinItemView>& view, const InventoryItemRef& item, const PointerEvent* event);

    Ref<InventoryScrollView> _inventoryScrollView;
    Ref<Object> _inventoryBlockedHighlight;
    Ref<InventoryActionPopupMenu> _popupMenu;
};

}  // namespace game
