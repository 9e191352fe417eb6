#pragma once

#include "engine/base/ref.h"
#include "social/actions/friend_action.h"

namespace game {

// All actions on other players, which menus and buttons choose from by their ids.
struct FriendActions {
    // The action of an id; null when there is none, or none with a caption in the language of the first use.
    static const FriendAction* FindAction(FriendActionId id);
    // The action of an id; InvalidOperationException when there is none.
    static const FriendAction& GetAction(FriendActionId id);
    // Begins an action and doesn't wait. The listener, which may be missing, hears when it has ended well.
    static void ExecuteAction(FriendActionId id, const std::shared_ptr<OrvexFriend>& player,
                              const Ref<FriendActionListener>& listener);
};

}  // namespace game
