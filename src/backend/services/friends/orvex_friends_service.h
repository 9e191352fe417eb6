#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "backend/rpc/orvex_event.h"
#include "backend/rpc/service.h"
#include "backend/services/friends/orvex_friend.h"
#include "engine/base/mutex.h"
#include "engine/base/task.h"

namespace game {

class FriendsRemoteEventListener;
class FriendsRemoteService;
class RpcClient;

struct NameChangedEventArgs {
    std::string FriendId;
    std::string NewName;
    bool operator==(const NameChangedEventArgs&) const = default;
};
struct PlayerStatusEventArgs {
    std::shared_ptr<OrvexFriend> Friend;
    std::shared_ptr<PlayerStatus> NewPlayerStatus;
    // Equal for the same player and the same status object.
    bool operator==(const PlayerStatusEventArgs& other) const;
};
struct AvatarEventArgs {
    std::string FriendId;
    std::string AvatarId;
    bool operator==(const AvatarEventArgs&) const = default;
};
struct FriendshipRequestCountChangedArgs {
    int32_t FriendshiptRequestCount = 0;
};

// The friends of the signed-in player, and who else could be one. It keeps the friends themselves and the
// number of requests that wait for the player's answer; everybody else is asked for page by page.
class OrvexFriendsService : public OrvexService<OrvexFriendsService> {
public:
    using Friends = std::vector<std::shared_ptr<OrvexFriend>>;

    explicit OrvexFriendsService(RpcClient& client);
    ~OrvexFriendsService() override;

    // Changes of the friends in GetFriends. FriendUpdatedEvent comes after each of the others.
    OrvexEvent<const NameChangedEventArgs&> FriendNameChangedEvent;
    OrvexEvent<const PlayerStatusEventArgs&> FriendOnlineStatusChangeEvent;
    // The new image isn't loaded yet.
    OrvexEvent<const AvatarEventArgs&> FriendAvatarChangeEvent;
    OrvexEvent<const std::shared_ptr<OrvexFriend>&> FriendUpdatedEvent;

    OrvexEvent<const std::shared_ptr<OrvexFriend>&> FriendAddedEvent;
    OrvexEvent<const std::shared_ptr<OrvexFriend>&> FriendRemovedEvent;
    // Somebody asks to be a friend, or (by their id) no longer does.
    OrvexEvent<const std::shared_ptr<OrvexFriend>&> NewFriendshipRequestEvent;
    OrvexEvent<const std::string&> RevokeFriendshipEvent;
    OrvexEvent<const FriendshipRequestCountChangedArgs&> FriendshipRequestCountChangedEvent;

    // The friends, in no order. They stay as they were while there is no connection.
    Friends GetFriends() const;
    // A friend by their id; none when they are no friend.
    std::shared_ptr<OrvexFriend> GetFriend(const std::string& id) const;
    // How many requests wait for the player's answer.
    int32_t GetFriendshipRequestCount() const;

    // Pages are counted from 0. Everyone found is a new object.
    Task<Friends> GetFriendsByStatus(const std::vector<RelationshipStatus>& relationshipStatuses,
                                     int32_t page, int32_t size);
    Task<int64_t> GetPlayerFriendsCount(const std::vector<RelationshipStatus>& relationshipStatuses);
    Task<Friends> SearchFriends(const std::string& friendIdOrName, int32_t page, int32_t size);
    Task<int64_t> GetSearchFriendsCount(const std::string& friendIdOrName);
    Task<std::shared_ptr<OrvexFriend>> LoadFriend(const std::string& playerId);

    // Changes of a relationship set the player's Relationship to what the back end answers;
    // ArgumentNullException "friend" at once without a player.
    Task<> SendFriendRequest(const std::shared_ptr<OrvexFriend>& player);
    Task<> RevokeFriendRequest(const std::shared_ptr<OrvexFriend>& player);
    Task<> AcceptFriendRequest(const std::shared_ptr<OrvexFriend>& player);
    Task<> IgnoreFriendRequest(const std::shared_ptr<OrvexFriend>& player);
    Task<> BlockFriend(const std::shared_ptr<OrvexFriend>& player);
    Task<> UnblockFriend(const std::shared_ptr<OrvexFriend>& player);
    Task<> RemoveFriend(const std::shared_ptr<OrvexFriend>& player);
    Task<> SendFriendRequest(const std::string& friendId);

    void Load() override;
    void BindEvents() override;
    void UnbindEvents() override;

private:
    // Asks the back end to change a relationship, and does the rest once it has answered.
    template <class Method>
    Task<> Change(
        const std::shared_ptr<OrvexFriend>& player, Method method, std::function<void()> then = [] {});
    // Adds a friend. False when one with that id is there already, who stays.
    bool Insert(const std::shared_ptr<OrvexFriend>& player);
    // Removes a friend. Returns who it was, or none.
    std::shared_ptr<OrvexFriend> Extract(const std::string& id);
    void AddRequest(const std::string& id);
    void RemoveRequest(const std::string& id);

    RpcClient& client;
    const std::unique_ptr<FriendsRemoteService> remote;
    const std::shared_ptr<FriendsRemoteEventListener> listener;

    // Guards what follows. The count is announced under it, so that the last one announced is right; a
    // listener that runs at once may ask back.
    mutable RecursiveMutex mutex;
    std::map<std::string, std::shared_ptr<OrvexFriend>> friends GUARDED_BY(mutex);
    std::set<std::string> requestIds GUARDED_BY(mutex);
};

}  // namespace game
