/*
 * Supplies the actions that depend on how a player stands to the signed-in one, and those on
 * messages. Each pairs a check with a function that mostly hands one call of a service to
 * BackendActionRunner. The status names the other player's role: a RequestInitiator has asked the
 * signed-in player, a RequestRecipient has been asked by them. The checks decide what is offered,
 * and AddFriend reads the status again when it runs.
 */
#include "backend/services/friends/orvex_friends_service.h"
#include "backend/services/messages/orvex_messages_service.h"
#include "social/actions/friend_action_list.h"
#include "social/messages/messages_controller.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/dialogs/dialogs.h"

namespace game {
namespace {

using Player = std::shared_ptr<OrvexFriend>;
using Status = RelationshipStatus;

Ref<OrvexFriendsService> Friends() {
    return OrvexFriendsService::Instance();
}

// --- friends ---

bool CanBeAdded(const OrvexFriend& player) {
    // An ignored request can still be accepted, so Ignored counts here as well as
    // RequestInitiator.
    const Status status = player.Relationship;
    return !player.IsLocal() &&
           (status == Status::None || status == Status::RequestInitiator || status == Status::Ignored);
}
// Sends a request, or accepts theirs.
Task<> AddFriend(Player player) {
    // These cases must match CanBeAdded, or an action on offer would throw. The default can still
    // be reached when the status has changed since the check.
    switch (const Status status = player->Relationship) {
        case Status::None:
            return BackendActionRunner::AsyncComplete(Friends()->SendFriendRequest(player));
        case Status::RequestInitiator:
        case Status::Ignored:
            return BackendActionRunner::AsyncComplete(Friends()->AcceptFriendRequest(player));
        default:
            throw NotSupportedException("Not supported RelationshipStatus " + ToText(status));
    }
}

bool IsFriend(const OrvexFriend& player) {
    return player.Relationship == Status::Friend;
}
Task<> RemoveFriend(Player player) {
    // A coroutine, since it has to wait for the answer. A no ends it normally without touching the
    // friendship.
    if (co_await Dialogs::Ask(LocalizedTexts::Common::Confirmation(),
                              LocalizedTexts::Friends::DeleteConfirmDialog()))
        co_await Friends()->RemoveFriend(player);
}

bool IsRequestRecipient(const OrvexFriend& player) {
    // Their answer is still due, so the request can be taken back.
    return player.Relationship == Status::RequestRecipient;
}
Task<> RevokeFriendRequest(Player player) {
    return BackendActionRunner::AsyncComplete(Friends()->RevokeFriendRequest(player));
}

bool IsRequestInitiator(const OrvexFriend& player) {
    // Their request waits for an answer; accepting it is offered by CanBeAdded at the same time.
    return player.Relationship == Status::RequestInitiator;
}
Task<> IgnoreFriendRequest(Player player) {
    return BackendActionRunner::AsyncComplete(Friends()->IgnoreFriendRequest(player));
}

bool CanBeBlocked(const OrvexFriend& player) {
    const Status status = player.Relationship;
    // Friends and players whose request is waiting aren't offered this. An ignored player can be
    // both blocked and added.
    return status == Status::RequestRecipient || status == Status::Ignored ||
           (status == Status::None && !player.IsLocal());
}
Task<> BlockFriend(Player player) {
    return BackendActionRunner::AsyncComplete(Friends()->BlockFriend(player));
}

bool IsBlocked(const OrvexFriend& player) {
    return player.Relationship == Status::Blocked;
}
Task<> UnblockFriend(Player player) {
    return BackendActionRunner::AsyncComplete(Friends()->UnblockFriend(player));
}

// --- messages ---

bool CanBeWrittenTo(const OrvexFriend& player) {
    return !player.IsLocal();
}
Task<> SendMessage(Player player) {
    // Nothing is awaited here: the action is over as soon as the call returns, and co_return only
    // gives it the form that Execute needs.
    MessagesController::Instance()->OpenWith(player);
    co_return;
}

bool HasChat(const OrvexFriend& player) {
    // Depends on a chat being there, not on the relationship, so it can be offered for players who
    // aren't friends.
    return OrvexMessagesService::Instance()->GetFriendChat(player.Id) != nullptr;
}
Task<> DeleteMessages(Player player) {
    return BackendActionRunner::AsyncComplete(OrvexMessagesService::Instance()->DeleteFriendMsgs(player->Id));
}

}  // namespace

std::vector<FriendAction> MakeRelationshipActions() {
    using Id = FriendActionId;
    using Texts = LocalizedTexts::FriendActions;
    // The order here doesn't decide what menus and buttons show first, as they go by their own
    // ids. An id must stand only once, because FindAction stops at the first match.
    return {{Id::AddFriend, Texts::AddFriend, CanBeAdded, AddFriend},
            {Id::RemoveFriend, Texts::RemoveFriend, IsFriend, RemoveFriend},
            {Id::BlockFriend, Texts::Block, CanBeBlocked, BlockFriend},
            {Id::UnblockFriend, Texts::Unblock, IsBlocked, UnblockFriend},
            {Id::RevokeFriend, Texts::RevokeInvite, IsRequestRecipient, RevokeFriendRequest},
            {Id::IgnoreFriend, Texts::Ignore, IsRequestInitiator, IgnoreFriendRequest},
            {Id::SendMessage, Texts::SendMessage, CanBeWrittenTo, SendMessage},
            {Id::DeleteMessages, [] { return "Delete messages"; }, HasChat, DeleteMessages}};
}

}  // namespace game
