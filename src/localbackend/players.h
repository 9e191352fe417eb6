#pragma once

#include "backend/schema/player_message.pb.h"
#include "localbackend/back_end.h"

namespace game {

// An empty name gives him one with his number.
PlayerId AddPlayer(BackEnd& backEnd, const std::string& name);

// The player whom a caller means; PlayerNotFoundRpcException when there is none.
PlayerId FindPlayer(BackEnd& backEnd, const std::string& id);

// A player as everybody sees him.
schema::player::Player ReadPlayer(BackEnd& backEnd, PlayerId player);
schema::player::PlayerStatus ReadPlayerStatus(BackEnd& backEnd, PlayerId player);

// Keeps a picture; gives its id.
std::string AddAvatar(BackEnd& backEnd, const std::vector<uint8_t>& picture);
// Those that there are.
std::vector<schema::common::AvatarBinary> ReadAvatars(BackEnd& backEnd, const std::vector<std::string>& ids);

}  // namespace game
