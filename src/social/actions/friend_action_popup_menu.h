#pragma once

#include <map>

#include "social/actions/friend_actions.h"
#include "ui/dialogs/popup_menu.h"

namespace game {

// What can be done with a player, beside the finger that has tapped them.
class FriendActionPopupMenu : public PopupMenu {
public:
    using PopupMenu::Show;
    // Offers those of its actions that fit the player; stays hidden when none does. ArgumentNullException
    // "friend".
    void Show(const std::shared_ptr<OrvexFriend>& player, Vector2 position);
    void SetListener(const Ref<FriendActionListener>& value) { listener = value; }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnItemSelected(PopupMenuItemRef item);

    std::vector<FriendActionId> _ids;

    std::map<PopupMenuItemRef, const FriendAction*> actions;
    std::shared_ptr<OrvexFriend> player;
    Ref<FriendActionListener> listener;
};

}  // namespace game
