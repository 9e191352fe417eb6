/*
 * Turns friend messages into OrvexFriend objects for the friends service, which also uses the
 * status mapper the other way, to put its statuses into requests.
 */
#pragma once

#include "backend/rpc/enum_mapper.h"
#include "backend/rpc/message_mapper.h"
#include "backend/schema/friends_message.pb.h"
#include "backend/services/friends/orvex_friend.h"

namespace game {

using RelationshipStatusMapper = EnumMapper<schema::friends::RelationshipStatus, RelationshipStatus>;

class FriendMapper : public MessageMapper<schema::friends::PlayerFriend, OrvexFriend> {
public:
    // ArgumentNullException "proto" for a friend without a player.
    std::shared_ptr<OrvexFriend> ToOriginal(const schema::friends::PlayerFriend& proto) const override;
};

}  // namespace game
