#pragma once

#include <map>

#include "market/actions/marketplace_action.h"
#include "ui/dialogs/popup_menu.h"

namespace game {

// What the player can do with the request that they have tapped.
class MarketplaceActionPopupMenu : public PopupMenu {
public:
    using PopupMenu::Show;
    // Opens the menu beside a point of the screen, in pixels. Stays away when nothing can be done.
    // ArgumentNullException "item".
    void Show(const RequestRef& item, Vector2 position);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void ExecuteAction(PopupMenuItemRef entry);

    // The actions in the order of the menu.
    std::vector<MarketplaceActionId> _ids;

    std::map<PopupMenuItemRef, const MarketplaceAction*> actions;
    RequestRef request;
};

}  // namespace game
