/*
 * Typed calls for looking up players and for moving a relationship from one status to another.
 * Lookups either search by a text value or filter by a list of relationship statuses, and both
 * kinds have a paged call and a matching count. The calls that change a relationship take the
 * friend's id and return a RelationshipStatus, so the caller can update its view without asking
 * again.
 */
#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/common_message.pb.h"
#include "backend/schema/friends_message.pb.h"
#include "backend/schema/player_message.pb.h"

namespace game {

// The friends of the signed-in player, requests and blocks, and other players. Pages are counted from 0.
class FriendsRemoteService : public RpcService {
public:
    explicit FriendsRemoteService(RpcClient* client) : RpcService("FriendsRemoteService", client) {}

    // Methods that change a relationship return the new one.
    RpcMethod<schema::friends::RelationshipStatus(std::string friendId)> RemoveFriend{this, "removeFriend"};
    RpcMethod<schema::friends::RelationshipStatus(std::string friendId)> BlockFriend{this, "blockFriend"};
    RpcMethod<schema::player::OnlineStatus(std::string playerId)> GetOnlineStatus{this, "getOnlineStatus"};
    // Page comes before size, and both are int32_t, so swapped arguments would still compile.
    RpcMethod<std::vector<schema::friends::PlayerFriend>(std::string value, int32_t page, int32_t size)>
        SearchPlayers{this, "searchPlayers"};
    // Takes the same value as SearchPlayers, to work out the number of pages: 45 players at 20 a
    // page make pages 0, 1 and 2. The count is 64-bit while page numbers are 32-bit.
    RpcMethod<int64_t(std::string value)> GetPlayersCount{this, "getPlayersCount"};
    RpcMethod<schema::friends::RelationshipStatus(std::string friendId)> SendFriendRequest{
        this, "sendFriendRequest"};
    RpcMethod<std::vector<schema::common::AvatarBinary>(std::vector<std::string> avatarIds)> GetAvatars{
        this, "getAvatars"};
    // The wire name ends in "ById", unlike the member's.
    RpcMethod<schema::player::Player(std::string playerId)> GetPlayer{this, "getPlayerById"};
    // With pages counted from 0, page 2 at size 20 begins after the first 40 friends.
    RpcMethod<std::vector<schema::friends::PlayerFriend>(
        std::vector<schema::friends::RelationshipStatus> relationshipStatuses, int32_t page, int32_t size)>
        GetPlayerFriends{this, "getPlayerFriends"};
    // Pass the same statuses as to GetPlayerFriends, or the count won't fit the pages.
    RpcMethod<int64_t(std::vector<schema::friends::RelationshipStatus> relationshipStatuses)>
        GetPlayerFriendsCount{this, "getPlayerFriendsCount"};
    // Another wire name that ends in "ById" where the member's doesn't.
    RpcMethod<schema::friends::PlayerFriend(std::string playerId)> GetPlayerFriend{this,
                                                                                   "getPlayerFriendById"};
    // Returns ids alone and takes no page, unlike GetPlayerFriends.
    RpcMethod<std::vector<std::string>(std::vector<schema::friends::RelationshipStatus> relationshipStatuses)>
        GetPlayerFriendsIds{this, "getPlayerFriendsIds"};
    RpcMethod<schema::friends::RelationshipStatus(std::string friendId)> AcceptFriendRequest{
        this, "acceptFriendRequest"};
    RpcMethod<schema::friends::RelationshipStatus(std::string friendId)> IgnoreFriendRequest{
        this, "ignoreFriendRequest"};
    RpcMethod<schema::friends::RelationshipStatus(std::string friendId)> UnblockFriend{this, "unblockFriend"};
    // For the sender of a request; AcceptFriendRequest and IgnoreFriendRequest are for its
    // receiver.
    RpcMethod<schema::friends::RelationshipStatus(std::string friendId)> RevokeFriendRequest{
        this, "revokeFriendRequest"};
};

}  // namespace game
