/*
 * Keeps the signed-in player's friends and the ids of open requests in step with the back end.
 * Load fetches both whole, pushed events change them through the handlers set in the constructor,
 * and calls such as AcceptFriendRequest go through Change, which updates them once the answer is
 * in. Listeners are told after the state has changed. Pages and searches go straight to the back
 * end and leave the kept friends alone.
 */
#include "backend/services/friends/orvex_friends_service.h"

#include <limits>

#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/remote/friends_remote_event_listener.h"
#include "backend/rpc/remote/friends_remote_service.h"
#include "backend/services/friends/friend_mapper.h"
#include "backend/services/player/player_mapper.h"

namespace game {

using schema::friends::PlayerFriend;

// Both sides must have a Friend, since the ids are read through the pointers.
bool PlayerStatusEventArgs::operator==(const PlayerStatusEventArgs& other) const {
    return Friend->Id == other.Friend->Id && NewPlayerStatus == other.NewPlayerStatus;
}

OrvexFriendsService::OrvexFriendsService(RpcClient& client)
    : client(client),
      remote(std::make_unique<FriendsRemoteService>(&client)),
      listener(std::make_shared<FriendsRemoteEventListener>()) {
    listener->OnNewFriendshipRequest = [this](const PlayerFriend& proto) {
        // Mapping comes first: a message without a player throws here, before the request is
        // counted or anyone hears of it.
        const std::shared_ptr<OrvexFriend> player = FriendMapper().ToOriginal(proto);
        AddRequest(player->Id);
        NewFriendshipRequestEvent.Invoke(player);
    };
    listener->OnRevokeFriendshipRequest = [this](const std::string& friendId) {
        // Held over both events; the mutex is recursive for listeners that run at once. The id
        // goes first, so whoever hears of the revocation counts without it.
        const Lock lock(mutex);
        const bool isKnown = requestIds.erase(friendId) > 0;
        RevokeFriendshipEvent.Invoke(friendId);
        if (isKnown) FriendshipRequestCountChangedEvent.Invoke({int32_t(requestIds.size())});
    };
    listener->OnFriendAdded = [this](const PlayerFriend& proto) {
        const std::shared_ptr<OrvexFriend> player = FriendMapper().ToOriginal(proto);
        // The result is ignored: for a friend already held, the held object stays while the event
        // carries the new one.
        Insert(player);
        FriendAddedEvent.Invoke(player);
    };
    listener->OnFriendRemoved = [this](const std::string& friendId) {
        if (const std::shared_ptr<OrvexFriend> removed = Extract(friendId))
            FriendRemovedEvent.Invoke(removed);
    };
    listener->OnFriendNameChanged = [this](const std::string& friendId, const std::string& newName) {
        const std::shared_ptr<OrvexFriend> player = GetFriend(friendId);
        if (!player) return;
        // The lock is released by now; the shared pointer keeps the friend alive even if it is
        // removed meanwhile.
        player->Name = newName;
        FriendNameChangedEvent.Invoke({friendId, newName});
        FriendUpdatedEvent.Invoke(player);
    };
    listener->OnPlayerStatusChanged = [this](const std::string& friendId,
                                             const schema::player::PlayerStatus& newStatus) {
        const std::shared_ptr<OrvexFriend> player = GetFriend(friendId);
        if (!player) return;
        player->PlayerStatus = PlayerStatusMapper().ToOriginal(newStatus);
        // A status of its own: the player's may have changed when the event is heard.
        FriendOnlineStatusChangeEvent.Invoke({player, PlayerStatusMapper().ToOriginal(newStatus)});
        FriendUpdatedEvent.Invoke(player);
    };
    listener->OnFriendAvatarChanged = [this](const std::string& friendId, const std::string& avatarId) {
        const std::shared_ptr<OrvexFriend> player = GetFriend(friendId);
        if (!player) return;
        player->AvatarId = avatarId;
        player->Avatar = nullptr;
        FriendAvatarChangeEvent.Invoke({friendId, avatarId});
        FriendUpdatedEvent.Invoke(player);
    };
}

// Defined here, where FriendsRemoteService is a complete type; the header only declares it, and
// the unique_ptr member couldn't destroy it there.
OrvexFriendsService::~OrvexFriendsService() = default;

// Replaces everything held, without raising events. The remote calls are made outside the lock, so
// readers don't wait for the back end. If the second call throws, the request ids are new and the
// friends are still the old ones.
void OrvexFriendsService::Load() {
    const std::vector<std::string> ids = remote->GetPlayerFriendsIds({schema::friends::RequestInitiator});
    {
        const Lock lock(mutex);
        requestIds = {ids.begin(), ids.end()};
    }
    const std::vector<PlayerFriend> all =
        remote->GetPlayerFriends({schema::friends::Friend}, 0, std::numeric_limits<int32_t>::max());
    std::map<std::string, std::shared_ptr<OrvexFriend>> loaded;
    // emplace keeps the first of two entries with the same id.
    for (const auto& player : FriendMapper().ToOriginalList(all)) loaded.emplace(player->Id, player);
    const Lock lock(mutex);
    // After the swap, loaded has the old friends. It was declared before the lock, so they are
    // released once the mutex is free.
    friends.swap(loaded);
}

// The handlers hold a plain pointer to this service, so the listener must be unbound before the
// service goes.
void OrvexFriendsService::BindEvents() {
    client.AddEventListener(listener);
}
void OrvexFriendsService::UnbindEvents() {
    client.RemoveEventListener(listener);
}

// The list is a copy that can be walked without the lock, but its entries are the held objects,
// which later events change.
OrvexFriendsService::Friends OrvexFriendsService::GetFriends() const {
    const Lock lock(mutex);
    Friends all;
    for (const auto& [id, player] : friends) all.push_back(player);
    return all;
}

std::shared_ptr<OrvexFriend> OrvexFriendsService::GetFriend(const std::string& id) const {
    const Lock lock(mutex);
    const auto found = friends.find(id);
    return found == friends.end() ? nullptr : found->second;
}

int32_t OrvexFriendsService::GetFriendshipRequestCount() const {
    const Lock lock(mutex);
    return int32_t(requestIds.size());
}

Task<OrvexFriendsService::Friends> OrvexFriendsService::GetFriendsByStatus(
    const std::vector<RelationshipStatus>& relationshipStatuses, int32_t page, int32_t size) {
    // Captures copies, as the task may run after the caller's arguments are gone, and a plain
    // this, so the service must outlive the task.
    return OrvexPlayerApi::Instance().Async([=, this] {
        return FriendMapper().ToOriginalList(
            remote->GetPlayerFriends(RelationshipStatusMapper::ToProto(relationshipStatuses), page, size));
    });
}

Task<int64_t> OrvexFriendsService::GetPlayerFriendsCount(
    const std::vector<RelationshipStatus>& relationshipStatuses) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        return remote->GetPlayerFriendsCount(RelationshipStatusMapper::ToProto(relationshipStatuses));
    });
}

Task<OrvexFriendsService::Friends> OrvexFriendsService::SearchFriends(const std::string& friendIdOrName,
                                                                      int32_t page, int32_t size) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        return FriendMapper().ToOriginalList(remote->SearchPlayers(friendIdOrName, page, size));
    });
}

Task<int64_t> OrvexFriendsService::GetSearchFriendsCount(const std::string& friendIdOrName) {
    return OrvexPlayerApi::Instance().Async([=, this] { return remote->GetPlayersCount(friendIdOrName); });
}

Task<std::shared_ptr<OrvexFriend>> OrvexFriendsService::LoadFriend(const std::string& playerId) {
    return OrvexPlayerApi::Instance().Async(
        [=, this] { return FriendMapper().ToOriginal(remote->GetPlayerFriend(playerId)); });
}

// The null check stands outside the task so that it throws to the caller directly. If the remote
// call throws, Relationship keeps its value and then isn't run; otherwise then runs whatever
// status was answered.
template <class Method>
Task<> OrvexFriendsService::Change(const std::shared_ptr<OrvexFriend>& player, Method method,
                                   std::function<void()> then) {
    if (!player) throw ArgumentNullException("friend");
    return OrvexPlayerApi::Instance().Async([=, this] {
        player->Relationship = RelationshipStatusMapper::ToOriginal((remote.get()->*method)(player->Id));
        then();
    });
}

Task<> OrvexFriendsService::SendFriendRequest(const std::string& friendId) {
    return OrvexPlayerApi::Instance().Async([=, this] { remote->SendFriendRequest(friendId); });
}

Task<> OrvexFriendsService::SendFriendRequest(const std::shared_ptr<OrvexFriend>& player) {
    return Change(player, &FriendsRemoteService::SendFriendRequest);
}

Task<> OrvexFriendsService::RevokeFriendRequest(const std::shared_ptr<OrvexFriend>& player) {
    return Change(player, &FriendsRemoteService::RevokeFriendRequest);
}

Task<> OrvexFriendsService::AcceptFriendRequest(const std::shared_ptr<OrvexFriend>& player) {
    return Change(player, &FriendsRemoteService::AcceptFriendRequest, [=, this] {
        // The caller's object becomes the held friend, so later events change it. When the id is a
        // friend already, say from a pushed OnFriendAdded, no addition is announced here.
        if (Insert(player)) FriendAddedEvent.Invoke(player);
        RemoveRequest(player->Id);
    });
}

Task<> OrvexFriendsService::IgnoreFriendRequest(const std::shared_ptr<OrvexFriend>& player) {
    return Change(player, &FriendsRemoteService::IgnoreFriendRequest,
                  [=, this] { RemoveRequest(player->Id); });
}

Task<> OrvexFriendsService::BlockFriend(const std::shared_ptr<OrvexFriend>& player) {
    return Change(player, &FriendsRemoteService::BlockFriend, [=, this] {
        // Looked up by id: the caller's object may differ from the held one, and the event carries
        // the caller's, with its new Relationship.
        if (Extract(player->Id)) FriendRemovedEvent.Invoke(player);
        RemoveRequest(player->Id);
    });
}

Task<> OrvexFriendsService::UnblockFriend(const std::shared_ptr<OrvexFriend>& player) {
    return Change(player, &FriendsRemoteService::UnblockFriend);
}

Task<> OrvexFriendsService::RemoveFriend(const std::shared_ptr<OrvexFriend>& player) {
    return Change(player, &FriendsRemoteService::RemoveFriend, [=, this] {
        if (Extract(player->Id)) FriendRemovedEvent.Invoke(player);
    });
}

bool OrvexFriendsService::Insert(const std::shared_ptr<OrvexFriend>& player) {
    const Lock lock(mutex);
    return friends.emplace(player->Id, player).second;
}

std::shared_ptr<OrvexFriend> OrvexFriendsService::Extract(const std::string& id) {
    const Lock lock(mutex);
    // extract gives an empty node when the id isn't there. Finding and removing are one step, so
    // of two callers just one gets the friend and announces the removal.
    const auto entry = friends.extract(id);
    return entry ? entry.mapped() : nullptr;
}

void OrvexFriendsService::AddRequest(const std::string& id) {
    const Lock lock(mutex);
    if (!requestIds.insert(id).second) return;
    FriendshipRequestCountChangedEvent.Invoke({int32_t(requestIds.size())});
}

void OrvexFriendsService::RemoveRequest(const std::string& id) {
    const Lock lock(mutex);
    if (!requestIds.erase(id)) return;
    FriendshipRequestCountChangedEvent.Invoke({int32_t(requestIds.size())});
}

}  // namespace game
