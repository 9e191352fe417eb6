/*
 * Builds one OrvexFriend from a message: PlayerMapper writes the player part into the new object,
 * then the relationship status is mapped beside it.
 */
#include "backend/services/friends/friend_mapper.h"

#include "backend/services/player/player_mapper.h"

namespace game {

std::shared_ptr<OrvexFriend> FriendMapper::ToOriginal(const schema::friends::PlayerFriend& proto) const {
    auto player = std::make_shared<OrvexFriend>();
    PlayerMapper().ToOriginal(proto.player(), *player);
    player->Relationship = RelationshipStatusMapper::ToOriginal(proto.relationshipstatus());
    return player;
}

}  // namespace game
