#pragma once

#include <map>

#include "items/actions/inventory_action.h"
#include "ui/dialogs/popup_menu.h"

namespace game {

// What can be done with an item or an offer, beside the finger. The scene lists the actions, in the order of
// the menu; those that don't fit what it is shown for are hidden.
class InventoryActionPopupMenu : public PopupMenu {
public:
    using PopupMenu::Show;
    // Opens the menu at a point in pixels from the lower left corner. When no action fits, nothing is shown.
    // ArgumentNullException without an item or a definition.
    void Show(const InventoryItemRef& item, Vector2 position);
    void Show(const ItemDefinitionRef& definition, Vector2 position);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void ExecuteAction(PopupMenuItemRef entry);

    std::vector<InventoryActionId> _ids;
    // What the menu is shown for: one of the two.
    InventoryItemRef _item;
    ItemDefinitionRef _definition;
    std::map<PopupMenuItemRef, const InventoryAction*> _actions;
};

}  // namespace game
