/*
 * Declares the mappers between matchmaking messages and the game's lobby types. The enum mappers
 * are aliases that are called statically, while the message mappers are created where needed and
 * override the conversions of MessageMapper.
 */
#pragma once

#include "backend/rpc/enum_mapper.h"
#include "backend/rpc/message_mapper.h"
#include "backend/schema/common_message.pb.h"
#include "backend/schema/matchmaking_message.pb.h"
#include "backend/services/matchmaking/orvex_lobby.h"

namespace game {

using LobbyTypeMapper = EnumMapper<schema::matchmaking::LobbyType, OrvexLobbyType>;
using LobbyPlayerTypeMapper = EnumMapper<schema::matchmaking::LobbyPlayerType, LobbyPlayerType>;
using ComparisonMapper = EnumMapper<schema::common::Comparison, OrvexComparison>;

class GameServerMapper : public MessageMapper<schema::common::GameServer, OrvexGameServer> {
public:
    // None for an absent one.
    std::shared_ptr<OrvexGameServer> ToOriginal(const schema::common::GameServer& proto) const override;
};

class LobbyMapper : public MessageMapper<schema::matchmaking::Lobby, OrvexLobby> {
public:
    // KeyNotFoundException when the owner isn't one of the members.
    std::shared_ptr<OrvexLobby> ToOriginal(const schema::matchmaking::Lobby& proto) const override;
};

class LobbyInviteMapper : public MessageMapper<schema::matchmaking::LobbyInvite, OrvexLobbyInvite> {
public:
    // The friend of the result is the invite's creator, so this fits received invites, not sent
    // ones.
    std::shared_ptr<OrvexLobbyInvite> ToOriginal(
        const schema::matchmaking::LobbyInvite& proto) const override;
};

class FilterMapper : public MessageMapper<schema::common::Filter, OrvexFilter> {
public:
    std::shared_ptr<OrvexFilter> ToOriginal(const schema::common::Filter& proto) const override;
    // Searches send filters to the back end, so this mapper overrides the way back too.
    schema::common::Filter ToProto(const OrvexFilter& filter) const override;
};

}  // namespace game
