#pragma once

#include "backend/schema/friends_message.pb.h"
#include "localbackend/back_end.h"

namespace game {

// A player, as the viewer knows them: also where they play, unless one of the two has blocked the other.
schema::friends::PlayerFriend ReadFriend(BackEnd& backEnd, PlayerId viewer, PlayerId player);
schema::friends::RelationshipStatus RelationshipOf(BackEnd& backEnd, PlayerId player, PlayerId other);
std::vector<PlayerId> FriendsOf(BackEnd& backEnd, PlayerId player);

// Whether one of the two has blocked the other.
bool IsBlocked(BackEnd& backEnd, PlayerId player, PlayerId other);
// BlockedPlayerRpcException when it is so.
void CheckNotBlocked(BackEnd& backEnd, PlayerId player, PlayerId other);

template <class Listener, class... Params>
void PushToFriends(BackEnd& backEnd, PlayerId player, RemoteEvent<void(Params...)> Listener::* event,
                   const std::type_identity_t<Params>&... params) {
    for (const PlayerId other : FriendsOf(backEnd, player)) backEnd.Push(other, event, params...);
}

}  // namespace game
