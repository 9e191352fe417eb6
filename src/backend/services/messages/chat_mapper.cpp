/*
 * Turns what the back end sends about groups, chats and messages into the game's own objects.
 * ChatMapper leaves the other side of a chat to GroupMapper or FriendMapper, and a group's players
 * go through PlayerMapper.
 */
#include "backend/services/messages/chat_mapper.h"

#include "backend/services/friends/friend_mapper.h"
#include "backend/services/player/player_mapper.h"

namespace game {

std::shared_ptr<OrvexGroup> GroupMapper::ToOriginal(const schema::groups::Group& proto) const {
    return std::make_shared<OrvexGroup>(OrvexGroup{proto.id(), proto.name(), proto.avatarid(),
                                                   PlayerMapper().ToOriginalList(proto.players())});
}

std::shared_ptr<OrvexChat> ChatMapper::ToOriginal(const schema::chat::ChatUser& proto) const {
    // The group decides. Without one the player is mapped, even if that field was never set, as
    // protobuf then returns a default message.
    if (proto.has_group()) {
        return std::make_shared<OrvexChat>(GroupMapper().ToOriginal(proto.group()), proto.message(),
                                           proto.timestamp(), proto.unreadmsgscount());
    }
    return std::make_shared<OrvexChat>(FriendMapper().ToOriginal(proto.player()), proto.message(),
                                       proto.timestamp(), proto.unreadmsgscount());
}

std::shared_ptr<OrvexUserMessage> OrvexUserMessageMapper::ToOriginal(
    const schema::chat::UserMessage& proto) const {
    return std::make_shared<OrvexUserMessage>(
        OrvexUserMessage{nullptr, proto.message(), proto.timestamp(), proto.isread()});
}

}  // namespace game
