#include "market/actions/marketplace_action_popup_menu.h"

#include "market/actions/marketplace_action_registry.h"

namespace game {

REGISTER_CLASS(MarketplaceActionPopupMenu);

void MarketplaceActionPopupMenu::OnCreate() {
    PopupMenu::OnCreate();
    for (const MarketplaceActionId id : _ids) {
        const MarketplaceAction* action = MarketplaceActionRegistry::GetAction(id);
        if (!action) continue;
        entries.push_back({std::make_shared<PopupMenuItem>(action->LocalizedText()), action});
        AddItem(entries.back().item);
    }
    ActionHandler = {this, &MarketplaceActionPopupMenu::ExecuteAction};
}

void MarketplaceActionPopupMenu::Show(const RequestRef& item, Vector2 position) {
    if (!item) throw ArgumentNullException("item");
    // Also creates the menu, whose entries are needed next.
    Show(position, true);
    request = item;
    bool canDoAnything = false;
    for (const Entry& entry : entries) {
        const bool isSupported = entry.action->IsSupported(request);
        SetItemVisible(entry.item, isSupported);
        canDoAnything |= isSupported;
    }
    if (!canDoAnything) Hide();
}

void MarketplaceActionPopupMenu::ExecuteAction(PopupMenuItemRef chosen) {
    for (const Entry& entry : entries) {
        if (entry.item == chosen)
            return MarketplaceActionRegistry::ExecuteAction(entry.action->Id(), request);
    }
}

void MarketplaceActionPopupMenu::VisitFields(FieldVisitor& visit) {
    PopupMenu::VisitFields(visit);
    visit(FIELD(_ids));
}

}  // namespace game
