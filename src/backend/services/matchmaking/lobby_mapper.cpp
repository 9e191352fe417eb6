/*
 * Turns lobby messages of the back end into the game's own objects, and search filters in both
 * directions. LobbyMapper does most of the work: it fills a new lobby field by field and hands the
 * nested players, server and Photon game to their own mappers. Its steps have an order, as the
 * owner is looked up among members that are already mapped.
 */
#include "backend/services/matchmaking/lobby_mapper.h"

#include "backend/services/friends/friend_mapper.h"
#include "backend/services/player/player_mapper.h"

namespace game {

std::shared_ptr<OrvexGameServer> GameServerMapper::ToOriginal(const schema::common::GameServer& proto) const {
    // The lobby's GameServer stays null then, which is how readers tell that no server is set.
    if (IsAbsent(proto)) return nullptr;
    return std::make_shared<OrvexGameServer>(OrvexGameServer{proto.id(), proto.ip(), proto.port()});
}

std::shared_ptr<OrvexLobby> LobbyMapper::ToOriginal(const schema::matchmaking::Lobby& proto) const {
    auto lobby = std::make_shared<OrvexLobby>();
    std::map<std::string, std::string> data;
    // If a key comes twice, the later entry wins.
    for (const auto& entry : proto.data()) data[entry.key()] = entry.value();
    lobby->Id = proto.id();
    lobby->Name = proto.name();
    lobby->Type = LobbyTypeMapper::ToOriginal(proto.lobbytype());
    lobby->Joinable = proto.joinable();
    lobby->MaxMembers = proto.maxmembers();
    lobby->MaxSpectators = proto.maxspectators();
    lobby->Data = std::move(data);
    lobby->LobbyMembers = FriendMapper().ToOriginalList(proto.members());
    lobby->LobbySpectators = FriendMapper().ToOriginalList(proto.spectators());
    lobby->LobbyMemberInvites = FriendMapper().ToOriginalList(proto.invites());
    lobby->LobbySpectatorInvites = FriendMapper().ToOriginalList(proto.spectatorinvites());
    // This must come after LobbyMembers is filled, because the id is resolved against that list;
    // before it, each lookup would throw.
    lobby->SetLobbyOwnerId(proto.ownerplayerid());
    lobby->GameServer = GameServerMapper().ToOriginal(proto.gameserver());
    lobby->PhotonGame = PhotonGameMapper().ToOriginal(proto.photongame());
    return lobby;
}

std::shared_ptr<OrvexLobbyInvite> LobbyInviteMapper::ToOriginal(
    const schema::matchmaking::LobbyInvite& proto) const {
    // The braces fill the fields in the order of their declaration, so reordering OrvexLobbyInvite
    // would mix up the values here. The friend is the one who sent the invite.
    return std::make_shared<OrvexLobbyInvite>(
        OrvexLobbyInvite{proto.lobbyid(), FriendMapper().ToOriginal(proto.invitecreator()),
                         LobbyPlayerTypeMapper::ToOriginal(proto.playertype()), proto.date()});
}

std::shared_ptr<OrvexFilter> FilterMapper::ToOriginal(const schema::common::Filter& proto) const {
    return std::make_shared<OrvexFilter>(OrvexFilter{proto.name(), proto.intvalue(), proto.floatvalue(),
                                                     proto.stringvalue(),
                                                     ComparisonMapper::ToOriginal(proto.comparison())});
}

schema::common::Filter FilterMapper::ToProto(const OrvexFilter& filter) const {
    schema::common::Filter proto;
    // All three values are sent whichever one the search uses, so unset ones go out as their
    // defaults.
    proto.set_name(filter.Name);
    proto.set_intvalue(filter.IntValue);
    proto.set_floatvalue(filter.FloatValue);
    proto.set_stringvalue(filter.StringValue);
    proto.set_comparison(ComparisonMapper::ToProto(filter.Compare));
    return proto;
}

}  // namespace game
