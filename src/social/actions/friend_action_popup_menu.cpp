/*
 * Builds one menu item for each known action at creation, then shows only those that fit the
 * player at hand.
 */
#include "social/actions/friend_action_popup_menu.h"

namespace game {

REGISTER_CLASS(FriendActionPopupMenu);

void FriendActionPopupMenu::OnCreate() {
    PopupMenu::OnCreate();
    for (const FriendActionId id : _ids) {
        const FriendAction* action = FriendActions::FindAction(id);
        if (!action) continue;
        // The caption is read once here and stays as it is for the life of the item.
        const auto item = std::make_shared<const PopupMenuItem>(action->LocalizedText());
        AddItem(item);
        actions[item] = action;
    }
    ActionHandler = {this, &FriendActionPopupMenu::OnItemSelected};
}

void FriendActionPopupMenu::Show(const std::shared_ptr<OrvexFriend>& newPlayer, Vector2 position) {
    if (!newPlayer) throw ArgumentNullException("friend");
    PopupMenu::Show(position, true);
    player = newPlayer;
    // The filter reads the player, so they must be set before. An item missing from the map would
    // make at() throw.
    ShowItems([&](const PopupMenuItemRef& item) { return actions.at(item)->IsSupported(*player); });
}

void FriendActionPopupMenu::OnItemSelected(PopupMenuItemRef item) {
    FriendActions::ExecuteAction(actions.at(item)->Id, player, listener);
}

void FriendActionPopupMenu::VisitFields(FieldVisitor& visit) {
    PopupMenu::VisitFields(visit);
    visit(FIELD(_ids));
}

}  // namespace game
