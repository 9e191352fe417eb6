/*
 * Receives pushed changes to friendships and to the friends themselves. Events that bring in a new
 * person carry a whole PlayerFriend, while the others carry the friend's id, with the new value
 * where there is one. A subscriber can therefore add an entry from the event alone and later find
 * it again by id.
 */
#pragma once

#include "backend/rpc/remote_event.h"
#include "backend/schema/friends_message.pb.h"
#include "backend/schema/player_message.pb.h"

namespace game {

// Events of the signed-in player's friendships, and changes of their friends.
class FriendsRemoteEventListener : public RemoteEventListener {
public:
    FriendsRemoteEventListener() : RemoteEventListener("FriendsRemoteEventListener") {}

    RemoteEvent<void(schema::friends::PlayerFriend player)> OnNewFriendshipRequest{this,
                                                                                   "onNewFriendshipRequest"};
    // Carries the avatar's id, not its image; FriendsRemoteService::GetAvatars takes such ids.
    RemoteEvent<void(std::string friendId, std::string avatarId)> OnFriendAvatarChanged{
        this, "onFriendAvatarChanged"};
    RemoteEvent<void(std::string friendId, schema::player::PlayerStatus newStatus)> OnPlayerStatusChanged{
        this, "onPlayerStatusChanged"};
    RemoteEvent<void(schema::friends::PlayerFriend player)> OnFriendAdded{this, "onFriendAdded"};
    RemoteEvent<void(std::string friendId)> OnFriendRemoved{this, "onFriendRemoved"};
    // Carries just the id, which has to be matched with the PlayerFriend that came with
    // OnNewFriendshipRequest.
    RemoteEvent<void(std::string friendId)> OnRevokeFriendshipRequest{this, "onRevokeFriendshipRequest"};
    RemoteEvent<void(std::string friendId, std::string newName)> OnFriendNameChanged{this,
                                                                                     "onFriendNameChanged"};
};

}  // namespace game
