#pragma once

#include "backend/schema/player_message.pb.h"
#include "localbackend/back_end.h"

namespace game {

// Adds a player. With a name that players can't have they get one with their number.
PlayerId AddPlayer(BackEnd& backEnd, const std::string& name);

// The player whom a caller means; PlayerNotFoundRpcException when there is none.
PlayerId FindPlayer(BackEnd& backEnd, const std::string& id);

// The room in which somebody plays, as it is kept. Everybody who sees them gets it, so it is a small one;
// ConstraintViolationRpcException.
std::optional<Database::Blob> EncodeRoom(const std::optional<schema::common::PhotonGame>& room);

// A player as everybody sees them: whether they are there, not where they play. Whoever knows that can follow.
schema::player::Player ReadPlayer(BackEnd& backEnd, PlayerId player);
// With the lobby and the room in which they are.
schema::player::PlayerStatus ReadPlayerStatus(BackEnd& backEnd, PlayerId player);

// Keeps a picture; returns its id.
std::string AddAvatar(BackEnd& backEnd, const std::vector<uint8_t>& picture);
// The pictures with these ids that there are, each once, as far as one answer holds them.
std::vector<schema::common::AvatarBinary> ReadAvatars(BackEnd& backEnd, const std::vector<std::string>& ids);

}  // namespace game
