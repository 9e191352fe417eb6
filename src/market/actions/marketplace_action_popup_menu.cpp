#include "market/actions/marketplace_action_popup_menu.h"

#include "market/actions/marketplace_action_registry.h"

namespace game {

REGISTER_CLASS(MarketplaceActionPopupMenu);

void MarketplaceActionPopupMenu::OnCreate() {
    PopupMenu::OnCreate();
    for (const MarketplaceActionId id : _ids) {
        const MarketplaceAction* action = MarketplaceActionRegistry::GetAction(id);
        if (!action) continue;
        const auto entry = std::make_shared<const PopupMenuItem>(action->LocalizedText());
        AddItem(entry);
        actions[entry] = action;
    }
    ActionHandler = {this, &MarketplaceActionPopupMenu::ExecuteAction};
}

void MarketplaceActionPopupMenu::Show(const RequestRef& item, Vector2 position) {
    if (!item) throw ArgumentNullException("item");
    PopupMenu::Show(position, true);
    request = item;
    ShowItems([&](const PopupMenuItemRef& entry) { return actions.at(entry)->IsSupported(item); });
}

void MarketplaceActionPopupMenu::ExecuteAction(PopupMenuItemRef entry) {
    MarketplaceActionRegistry::ExecuteAction(actions.at(entry)->Id(), request);
}

void MarketplaceActionPopupMenu::VisitFields(FieldVisitor& visit) {
    PopupMenu::VisitFields(visit);
    visit(FIELD(_ids));
}

}  // namespace game
