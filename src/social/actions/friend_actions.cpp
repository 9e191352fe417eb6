/*
 * Keeps the list of actions, finds them by id and runs them. The list is made at the first search,
 * from the relationship and lobby parts, and isn't changed once it has entries, so pointers to
 * them stay good. Running an action starts a coroutine that nobody waits for.
 */
#include "social/actions/friend_actions.h"

#include "core/log/tagged_logger.h"
#include "engine/base/client.h"
#include "social/actions/friend_action_list.h"

namespace game {
namespace {

ClientLocal<std::vector<FriendAction>> actions;

std::vector<FriendAction> MakeActions() {
    static const TaggedLogger logger = TaggedLogger::Create("FriendActionPopupMenu");
    std::vector<FriendAction> all = MakeRelationshipActions();
    for (const FriendAction& action : MakeLobbyActions()) all.push_back(action);
    // Captions are tested in the language of this moment; an action without one is left out for
    // good.
    std::erase_if(all, [](const FriendAction& action) {
        if (!action.LocalizedText().empty()) return false;
        logger.Error(FormatText("Action {0} is invalid (LocalizedText is null or empty)", ToText(action.Id)));
        return true;
    });
    return all;
}

Task<> Run(const FriendAction& action, std::shared_ptr<OrvexFriend> player,
           Ref<FriendActionListener> listener) {
    // The player and listener are copies held by the coroutine, but the action is a reference, so
    // its id is taken before the wait.
    const FriendActionId id = action.Id;
    // If this throws, the listener isn't called.
    co_await action.Execute(player);
    // The listener's screen may be gone.
    if (listener) listener->OnFriendActionExecuted(id, player);
}

}  // namespace

const FriendAction* FriendActions::FindAction(FriendActionId id) {
    if (actions->empty()) *actions = MakeActions();
    for (const FriendAction& action : *actions) {
        if (action.Id == id) return &action;
    }
    return nullptr;
}

const FriendAction& FriendActions::GetAction(FriendActionId id) {
    if (const FriendAction* action = FindAction(id)) return *action;
    throw InvalidOperationException("There is no action " + ToText(id));
}

void FriendActions::ExecuteAction(FriendActionId id, const std::shared_ptr<OrvexFriend>& player,
                                  const Ref<FriendActionListener>& listener) {
    Run(GetAction(id), player, listener);
}

}  // namespace game
