#include "social/actions/friend_action_popup_menu.h"

#include <algorithm>

namespace game {

REGISTER_CLASS(FriendActionPopupMenu);

void FriendActionPopupMenu::OnCreate() {
    PopupMenu::OnCreate();
    for (const FriendActionId id : _ids) {
        const FriendAction* action = FriendActions::FindAction(id);
        if (!action) continue;
        AddItem(std::make_shared<PopupMenuItem>(action->LocalizedText()));
        actions.push_back(action);
    }
    ActionHandler = {this, &FriendActionPopupMenu::OnItemSelected};
}

void FriendActionPopupMenu::Show(const std::shared_ptr<OrvexFriend>& newPlayer, Vector2 position) {
    if (!newPlayer) throw ArgumentNullException("friend");
    // Makes the items.
    View::Show();
    player = newPlayer;
    bool isEmpty = true;
    for (const PopupMenuItemRef& item : Items()) {
        const bool isOffered = ActionOf(item).IsSupported(*player);
        SetItemVisible(item, isOffered);
        isEmpty &= !isOffered;
    }
    PopupMenu::Show(position, true);
    if (isEmpty) Hide();
}

const FriendAction& FriendActionPopupMenu::ActionOf(const PopupMenuItemRef& item) const {
    return *actions.at(std::ranges::find(Items(), item) - Items().begin());
}

void FriendActionPopupMenu::OnItemSelected(PopupMenuItemRef item) {
    FriendActions::ExecuteAction(ActionOf(item).Id, player, listener);
}

void FriendActionPopupMenu::VisitFields(FieldVisitor& visit) {
    PopupMenu::VisitFields(visit);
    visit(FIELD(_ids));
}

}  // namespace game
