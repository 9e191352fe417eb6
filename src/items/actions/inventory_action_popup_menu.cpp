#include "items/actions/inventory_action_popup_menu.h"

#include "engine/base/error.h"
#include "items/actions/inventory_action_registry.h"
#include "items/shop/open_case_controller.h"

namespace game {

REGISTER_CLASS(InventoryActionPopupMenu);

void InventoryActionPopupMenu::OnCreate() {
    PopupMenu::OnCreate();
    for (const InventoryActionId id : _ids) {
        const InventoryAction& action = InventoryActionRegistry::GetAction(id);
        const auto entry = std::make_shared<const PopupMenuItem>(action.LocalizedText());
        AddItem(entry);
        _actions[entry] = &action;
    }
    ActionHandler = {this, &InventoryActionPopupMenu::ExecuteAction};
}

void InventoryActionPopupMenu::Show(const InventoryItemRef& item, Vector2 position) {
    if (!item) throw ArgumentNullException("item");
    PopupMenu::Show(position, true);
    _item = item;
    _definition = nullptr;
    if (item->Definition) OpenCaseController::Prepare(*item->Definition);
    ShowItems([&](const PopupMenuItemRef& entry) { return _actions.at(entry)->IsSupported(*item); });
}

void InventoryActionPopupMenu::Show(const ItemDefinitionRef& definition, Vector2 position) {
    if (!definition) throw ArgumentNullException("definition");
    PopupMenu::Show(position, true);
    _item = nullptr;
    _definition = definition;
    OpenCaseController::Prepare(*definition);
    ShowItems([&](const PopupMenuItemRef& entry) { return _actions.at(entry)->IsSupported(*definition); });
}

void InventoryActionPopupMenu::ExecuteAction(PopupMenuItemRef entry) {
    const InventoryActionId id = _actions.at(entry)->Id();
    if (_item) {
        InventoryActionRegistry::ExecuteAction(id, _item);
    } else {
        InventoryActionRegistry::ExecuteAction(id, _definition);
    }
}

void InventoryActionPopupMenu::VisitFields(FieldVisitor& visit) {
    PopupMenu::VisitFields(visit);
    visit(FIELD(_ids));
}

}  // namespace game
