#include "backend/rpc/remote/matchmaking_remote_event_listener.h"
#include "backend/rpc/remote/matchmaking_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "localbackend/arguments.h"
#include "localbackend/friends.h"
#include "localbackend/limits.h"
#include "localbackend/players.h"
#include "localbackend/secrets.h"
#include "localbackend/services.h"
#include "localbackend/talk.h"

namespace game {

using namespace schema::matchmaking;
using schema::common::Dictionary;
using schema::common::Filter;
using schema::common::PhotonGame;

namespace {

using Events = MatchmakingRemoteEventListener;
using Remote = MatchmakingRemoteService;

void CheckName(const std::string& name) {
    if (name.size() > maxNameBytes) throw IncorrectLobbyParamRpcException();
}

void CheckType(LobbyPlayerType type) {
    if (!LobbyPlayerType_IsValid(type)) throw IncorrectLobbyParamRpcException();
}

// Whether the key ends in the player's number: clients name so what each member keeps for themselves.
bool IsOf(PlayerId player, const std::string& key) {
    return ParseId(std::string_view(key).substr(key.find_last_not_of("0123456789") + 1)) == player;
}

// Limits travel back as one byte.
void CheckLimit(int32_t limit, int32_t least) {
    if (limit < least || limit > 255) throw IncorrectLobbyParamRpcException();
}

bool IsMet(const Filter& filter, const std::string& value) {
    double difference = 0;
    if (!filter.stringvalue().empty()) {
        difference = value.compare(filter.stringvalue());
    } else {
        difference = std::strtod(value.c_str(), nullptr) -
                     (filter.floatvalue() != 0 ? filter.floatvalue() : filter.intvalue());
    }
    switch (filter.comparison()) {
        case schema::common::EQUAL_TO_OR_LESS_THAN:
            return difference <= 0;
        case schema::common::LESS_THAN:
            return difference < 0;
        case schema::common::EQUAL:
            return difference == 0;
        case schema::common::GREATER_THAN:
            return difference > 0;
        case schema::common::EQUAL_TO_OR_GREATER_THAN:
            return difference >= 0;
        case schema::common::NOT_EQUAL:
            return difference != 0;
        default:
            throw InvalidArgumentRpcException();
    }
}

// Parties: players who are together before and after matches. A lobby lasts as long as somebody is in it, and
// nobody is in one without being connected.
class Lobbies {
public:
    // Adds the matchmaking methods to the back end.
    explicit Lobbies(BackEnd& backEnd);
    // Called when a player's connection has ended.
    void Lose(PlayerId player);

private:
    using Id = std::string;
    using PlayerType = LobbyPlayerType;

    void MakeTables();
    void AddMembership();
    void AddSettings();
    void AddQueries();

    Lobby Create(PlayerId player, const std::string& name, LobbyType type, int32_t maxMembers,
                 int32_t maxSpectators);
    // Takes a player out of their lobby, if they are in one.
    void Leave(PlayerId player);
    Lobby Join(PlayerId player, const Id& lobby, std::optional<PlayerType> as);
    void Remove(PlayerId player, const Id& lobby);
    void Invite(PlayerId player, const std::string& invited, PlayerType as);
    void Revoke(PlayerId player, const std::string& invited);
    // Ends an invitation and tells everybody concerned.
    void Withdraw(const Id& lobby, PlayerId sender, PlayerId invited);
    void Refuse(PlayerId player, const Id& lobby);
    void Kick(PlayerId player, const std::string& kicked);
    void SetOwner(const Id& lobby, PlayerId owner);
    void SetType(PlayerId player, PlayerType type);
    void SetData(PlayerId player, const Dictionary& changes);
    void CheckPlace(const Id& lobby, PlayerType type);

    // The lobby that a player is in; NotInLobbyRpcException when there is none.
    Id Own(PlayerId player);
    // The lobby that a player owns; NotLobbyOwnerRpcException when they don't own theirs.
    Id Owned(PlayerId player);
    std::vector<PlayerId> PlayersOf(const Id& lobby);
    std::optional<PlayerType> InvitationOf(PlayerId player, const Id& lobby);
    // Refuses lobbies that are gone, and private ones to whoever isn't invited: friends see that there is one.
    void CheckVisible(PlayerId player, const Id& lobby);
    Lobby Read(PlayerId viewer, const Id& lobby);
    std::vector<Lobby> Search(PlayerId viewer, const std::vector<Filter>& filters);

    // Tells everybody in the lobby.
    template <class... Params>
    void Tell(const Id& lobby, RemoteEvent<void(Params...)> Events::* event,
              const std::type_identity_t<Params>&... params) {
        for (const PlayerId player : PlayersOf(lobby)) backEnd.Push(player, event, params...);
    }

    BackEnd& backEnd;
    Database& data;
};

Lobbies::Lobbies(BackEnd& backEnd) : backEnd(backEnd), data(backEnd.Data()) {
    MakeTables();
    AddMembership();
    AddSettings();
    AddQueries();
}

// Nobody is connected when the back end starts, so these start empty as well. Types are the schema's numbers: a player
// of type 0 is a member, one of type 1 a spectator.
void Lobbies::MakeTables() {
    data.Run(R"(CREATE TEMP TABLE lobby (
        id TEXT PRIMARY KEY,
        owner INTEGER NOT NULL,
        name TEXT NOT NULL,
        type INTEGER NOT NULL,
        joinable INTEGER NOT NULL DEFAULT 1,
        max_members INTEGER NOT NULL,
        max_spectators INTEGER NOT NULL,
        room BLOB))");
    data.Run(
        "CREATE TEMP TABLE lobby_player (number INTEGER PRIMARY KEY, player INTEGER NOT NULL UNIQUE, lobby "
        "TEXT NOT NULL, type INTEGER NOT NULL)");
    data.Run(R"(CREATE TEMP TABLE lobby_invite (
        lobby TEXT NOT NULL, player INTEGER NOT NULL, sender INTEGER NOT NULL, type INTEGER NOT NULL, date INTEGER NOT NULL,
        PRIMARY KEY (lobby, player)))");
    data.Run(
        "CREATE TEMP TABLE lobby_data (lobby TEXT NOT NULL, key TEXT NOT NULL, value TEXT NOT NULL, PRIMARY "
        "KEY (lobby, key))");
}

void Lobbies::AddMembership() {
    backEnd.ForPlayers(&Remote::CreateLobby,
                       [this](PlayerId player, const std::string& name, LobbyType type, int32_t maxMembers) {
                           return Create(player, name, type, maxMembers, 0);
                       });
    backEnd.ForPlayers(
        &Remote::CreateLobbyWithSpectators,
        [this](PlayerId player, const std::string& name, LobbyType type, int32_t maxMembers,
               int32_t maxSpectators) { return Create(player, name, type, maxMembers, maxSpectators); });
    backEnd.ForPlayers(&Remote::JoinLobby, [this](PlayerId player, const Id& lobby) {
        return Join(player, lobby, std::nullopt);
    });
    backEnd.ForPlayers(&Remote::JoinLobbyAs, [this](PlayerId player, const Id& lobby, PlayerType type) {
        return Join(player, lobby, type);
    });
    backEnd.ForPlayers(&Remote::LeaveLobby, [this](PlayerId player) {
        Leave(player);
        backEnd.presenceChanged(player);
    });
    backEnd.ForPlayers(&Remote::InvitePlayerToLobby, [this](PlayerId player, const std::string& invited) {
        Invite(player, invited, MEMBER);
    });
    backEnd.ForPlayers(&Remote::InvitePlayerToLobbyAs,
                       [this](PlayerId player, const std::string& invited, PlayerType type) {
                           Invite(player, invited, type);
                       });
    backEnd.ForPlayers(&Remote::RevokePlayerInvitationToLobby,
                       [this](PlayerId player, const std::string& invited) { Revoke(player, invited); });
    backEnd.ForPlayers(&Remote::RefuseInvitationToLobby,
                       [this](PlayerId player, const Id& lobby) { Refuse(player, lobby); });
    backEnd.ForPlayers(&Remote::KickPlayerFromLobby,
                       [this](PlayerId player, const std::string& kicked) { Kick(player, kicked); });
    backEnd.ForPlayers(&Remote::ChangeLobbyPlayerType,
                       [this](PlayerId player, PlayerType type) { SetType(player, type); });
    backEnd.ForPlayers(&Remote::ChangeLobbyOtherPlayerType,
                       [this](PlayerId player, const std::string& id, PlayerType type) {
                           const PlayerId other = FindPlayer(backEnd, id);
                           if (Own(other) != Owned(player)) throw NotLobbyMemberRpcException();
                           SetType(other, type);
                       });
}

void Lobbies::AddSettings() {
    backEnd.ForPlayers(&Remote::SetLobbyOwner, [this](PlayerId player, const std::string& id) {
        const Id lobby = Owned(player);
        const PlayerId owner = FindPlayer(backEnd, id);
        if (!data.Find<int>("SELECT 1 FROM lobby_player WHERE player = ? AND lobby = ? AND type = 0", owner,
                            lobby)) {
            throw NotLobbyMemberRpcException();
        }
        SetOwner(lobby, owner);
    });
    backEnd.ForPlayers(&Remote::SetLobbyName, [this](PlayerId player, const std::string& name) {
        const Id lobby = Owned(player);
        CheckName(name);
        data.Run("UPDATE lobby SET name = ? WHERE id = ?", name, lobby);
        Tell(lobby, &Events::OnLobbyNameChanged, name);
    });
    backEnd.ForPlayers(&Remote::SetLobbyType, [this](PlayerId player, LobbyType type) {
        const Id lobby = Owned(player);
        if (!LobbyType_IsValid(type)) throw IncorrectLobbyParamRpcException();
        data.Run("UPDATE lobby SET type = ? WHERE id = ?", type, lobby);
        Tell(lobby, &Events::OnLobbyTypeChanged, type);
    });
    backEnd.ForPlayers(&Remote::SetLobbyJoinable, [this](PlayerId player, bool joinable) {
        const Id lobby = Owned(player);
        data.Run("UPDATE lobby SET joinable = ? WHERE id = ?", joinable, lobby);
        Tell(lobby, &Events::OnLobbyJoinableChanged, joinable);
    });
    backEnd.ForPlayers(&Remote::SetLobbyMaxMembers, [this](PlayerId player, int32_t limit) {
        const Id lobby = Owned(player);
        CheckLimit(limit, *data.Find<int32_t>(
                              "SELECT count(*) FROM lobby_player WHERE lobby = ? AND type = 0", lobby));
        data.Run("UPDATE lobby SET max_members = ? WHERE id = ?", limit, lobby);
        Tell(lobby, &Events::OnLobbyMaxMembersChanged, uint8_t(limit));
    });
    backEnd.ForPlayers(&Remote::SetLobbyMaxSpectators, [this](PlayerId player, int32_t limit) {
        const Id lobby = Owned(player);
        CheckLimit(limit, *data.Find<int32_t>(
                              "SELECT count(*) FROM lobby_player WHERE lobby = ? AND type = 1", lobby));
        data.Run("UPDATE lobby SET max_spectators = ? WHERE id = ?", limit, lobby);
        Tell(lobby, &Events::OnLobbyMaxSpectatorsChanged, uint8_t(limit));
    });
    // The match that all of them go to; none after it.
    backEnd.ForPlayers(&Remote::SetLobbyPhotonGame,
                       [this](PlayerId player, const std::optional<PhotonGame>& room) {
                           const Id lobby = Owned(player);
                           data.Run("UPDATE lobby SET room = ? WHERE id = ?", EncodeRoom(room), lobby);
                           Tell(lobby, &Events::OnLobbyPhotonGameChanged, room);
                           for (const PlayerId each : PlayersOf(lobby)) backEnd.presenceChanged(each);
                       });
    backEnd.ForPlayers(&Remote::SetLobbyData,
                       [this](PlayerId player, const Dictionary& changes) { SetData(player, changes); });
    backEnd.ForPlayers(&Remote::DeleteLobbyData,
                       [this](PlayerId player, const std::vector<std::string>& keys) {
                           Dictionary changes;
                           for (const std::string& key : keys) changes.add_content()->set_key(key);
                           SetData(player, changes);
                       });
    backEnd.ForPlayers(&Remote::SendLobbyChatMsg, [this](PlayerId player, const std::string& message) {
        Talk::CheckText(message);
        Tell(Own(player), &Events::OnLobbyChatMessage, std::to_string(player), message);
    });
}

void Lobbies::AddQueries() {
    backEnd.ForPlayers(&Remote::GetInvitesToLobby, [this](PlayerId player) {
        std::vector<LobbyInvite> invites;
        for (const auto& [lobby, sender, type, date] : data.All<Id, PlayerId, PlayerType, int64_t>(
                 "SELECT lobby, sender, type, date FROM lobby_invite WHERE player = ? ORDER BY date",
                 player)) {
            LobbyInvite& invite = invites.emplace_back();
            invite.set_lobbyid(lobby);
            *invite.mutable_invitecreator() = ReadFriend(backEnd, player, sender);
            invite.set_playertype(type);
            invite.set_date(date);
        }
        return invites;
    });
    backEnd.ForPlayers(&Remote::GetLobby, [this](PlayerId player, const Id& lobby) {
        CheckVisible(player, lobby);
        return Read(player, lobby);
    });
    backEnd.ForPlayers(&Remote::GetLobbyOwner, [this](PlayerId player, const Id& lobby) {
        CheckVisible(player, lobby);
        return ReadFriend(backEnd, player,
                          *data.Find<PlayerId>("SELECT owner FROM lobby WHERE id = ?", lobby))
            .player();
    });
    backEnd.ForPlayers(&Remote::GetLobbyMembers, [this](PlayerId player, const Id& lobby) {
        CheckVisible(player, lobby);
        std::vector<schema::player::Player> members;
        const Lobby read = Read(player, lobby);
        for (const auto& member : read.members()) members.push_back(member.player());
        return members;
    });
    backEnd.ForPlayers(&Remote::GetLobbyPhotonGame, [this](PlayerId player, const Id& lobby) {
        CheckVisible(player, lobby);
        return Read(player, lobby).photongame();
    });
    backEnd.ForPlayers(&Remote::RequestLobbyList,
                       [this](PlayerId player, LobbyDistanceFilter, const std::vector<Filter>& filters) {
                           return Search(player, filters);
                       });

    // Matches are played in rooms; there are no game servers to choose from.
    const auto none = [](PlayerId, const std::string&) -> GameServerDetails {
        throw GameServerNotFoundRpcException();
    };
    backEnd.ForPlayers(&Remote::GetGameServerDetails, none);
    backEnd.ForPlayers(&Remote::GetLobbyGameServer, none);
    backEnd.ForPlayers(&Remote::SetLobbyGameServer, none);
    backEnd.ForPlayers(&Remote::GetGameServerPlayers,
                       [](PlayerId, const std::string&) -> std::vector<schema::player::Player> {
                           throw GameServerNotFoundRpcException();
                       });
    backEnd.ForPlayers(&Remote::RequestInternetServerList,
                       [](PlayerId, const auto&...) { return std::vector<schema::common::GameServer>(); });
}

Lobby Lobbies::Create(PlayerId player, const std::string& name, LobbyType type, int32_t maxMembers,
                      int32_t maxSpectators) {
    if (data.Find<int>("SELECT 1 FROM lobby_player WHERE player = ?", player))
        throw TooManyLobbiesMemberRpcException();
    CheckName(name);
    CheckLimit(maxMembers, 1);
    CheckLimit(maxSpectators, 0);
    if (!LobbyType_IsValid(type)) throw IncorrectLobbyParamRpcException();
    const Id lobby = NewSecret().substr(0, 16);
    data.Run(
        "INSERT INTO lobby (id, owner, name, type, max_members, max_spectators) VALUES (?, ?, ?, ?, ?, ?)",
        lobby, player, name, type, maxMembers, maxSpectators);
    data.Run("INSERT INTO lobby_player (player, lobby, type) VALUES (?, ?, 0)", player, lobby);
    backEnd.presenceChanged(player);
    return Read(player, lobby);
}

Lobby Lobbies::Join(PlayerId player, const Id& lobby, std::optional<PlayerType> as) {
    CheckVisible(player, lobby);
    if (data.Find<int>("SELECT 1 FROM lobby_player WHERE player = ?", player))
        throw TooManyLobbiesMemberRpcException();
    const auto [owner, type, joinable] =
        *data.Find<PlayerId, LobbyType, bool>("SELECT owner, type, joinable FROM lobby WHERE id = ?", lobby);
    if (IsBlocked(backEnd, player, owner)) throw LobbyJoinRestrictedRpcException();
    const std::optional<PlayerType> invitation = InvitationOf(player, lobby);
    const bool isOpen =
        type == PUBLIC || type == INVISIBLE ||
        (type == FRIENDS_ONLY && RelationshipOf(backEnd, owner, player) == schema::friends::Friend);
    // Whoever is invited comes in while the others play, too.
    if (!invitation && !(joinable && isOpen)) throw LobbyJoinRestrictedRpcException();
    const PlayerType joined = as ? *as : invitation.value_or(MEMBER);
    CheckPlace(lobby, joined);

    data.Run("DELETE FROM lobby_invite WHERE lobby = ? AND player = ?", lobby, player);
    data.Run("INSERT INTO lobby_player (player, lobby, type) VALUES (?, ?, ?)", player, lobby, joined);
    for (const PlayerId other : PlayersOf(lobby)) {
        if (other == player) continue;
        backEnd.Push(other,
                     joined == MEMBER ? &Events::OnNewPlayerJoinedLobby : &Events::OnNewSpectatorJoinedLobby,
                     ReadFriend(backEnd, other, player));
    }
    backEnd.presenceChanged(player);
    return Read(player, lobby);
}

void Lobbies::Leave(PlayerId player) {
    const auto lobby = data.Find<Id>("SELECT lobby FROM lobby_player WHERE player = ?", player);
    if (!lobby) return;
    Remove(player, *lobby);
    Tell(*lobby, &Events::OnPlayerLeftLobby, std::to_string(player));
}

// They are asked back at once: it may be the line alone that they have lost.
void Lobbies::Lose(PlayerId player) {
    const auto place =
        data.Find<Id, PlayerType>("SELECT lobby, type FROM lobby_player WHERE player = ?", player);
    if (!place) return;
    Leave(player);
    const auto owner = data.Find<PlayerId>("SELECT owner FROM lobby WHERE id = ?", std::get<0>(*place));
    if (owner && !IsBlocked(backEnd, player, *owner))
        Invite(*owner, std::to_string(player), std::get<1>(*place));
}

// Whoever stays hears of a new owner while the old one is still there for them.
void Lobbies::Remove(PlayerId player, const Id& lobby) {
    data.Run("DELETE FROM lobby_player WHERE player = ?", player);
    for (const std::string& key :
         data.All<std::string>("SELECT key FROM lobby_data WHERE lobby = ?", lobby)) {
        if (IsOf(player, key)) data.Run("DELETE FROM lobby_data WHERE lobby = ? AND key = ?", lobby, key);
    }
    const auto next = data.Find<PlayerId>(
        "SELECT player FROM lobby_player WHERE lobby = ? AND type = 0 ORDER BY number", lobby);
    if (next) {
        if (*data.Find<PlayerId>("SELECT owner FROM lobby WHERE id = ?", lobby) == player)
            SetOwner(lobby, *next);
        return;
    }
    // Only spectators are left, or nobody.
    for (const PlayerId spectator : PlayersOf(lobby)) {
        backEnd.Push(spectator, &Events::OnPlayerLeftLobby, std::to_string(spectator));
        data.Run("DELETE FROM lobby_player WHERE player = ?", spectator);
        backEnd.presenceChanged(spectator);
    }
    for (const auto& [invited, sender] :
         data.All<PlayerId, PlayerId>("SELECT player, sender FROM lobby_invite WHERE lobby = ?", lobby)) {
        Withdraw(lobby, sender, invited);
    }
    data.Run("DELETE FROM lobby_data WHERE lobby = ?", lobby);
    data.Run("DELETE FROM lobby WHERE id = ?", lobby);
}

void Lobbies::Invite(PlayerId player, const std::string& id, PlayerType type) {
    const Id lobby = Own(player);
    const PlayerId invited = FindPlayer(backEnd, id);
    // Clients can't load an invitation of another type.
    CheckType(type);
    CheckNotBlocked(backEnd, player, invited);
    if (!data.Find<int>("SELECT 1 FROM lobby_player WHERE player = ? AND type = 0", player))
        throw NotLobbyMemberRpcException();
    // Whoever has come meanwhile needs no invitation. A spectator who is asked to play along does so.
    if (const auto present = data.Find<PlayerType>(
            "SELECT type FROM lobby_player WHERE player = ? AND lobby = ?", invited, lobby)) {
        if (*present != type && type == MEMBER) SetType(invited, type);
        return;
    }
    // Clients take back all that a player has sent when one of them ends, so they have one under way to each.
    for (const Id& other :
         data.All<Id>("SELECT lobby FROM lobby_invite WHERE player = ? AND sender = ? AND lobby != ?",
                      invited, player, lobby)) {
        Withdraw(other, player, invited);
    }
    data.Run("INSERT OR REPLACE INTO lobby_invite VALUES (?, ?, ?, ?, ?)", lobby, invited, player, type,
             BackEnd::Now());
    for (const PlayerId other : PlayersOf(lobby)) {
        backEnd.Push(
            other,
            type == MEMBER ? &Events::OnNewPlayerInvitedToLobby : &Events::OnNewSpectatorInvitedToLobby,
            std::to_string(player), ReadFriend(backEnd, other, invited));
    }
    backEnd.Push(
        invited,
        type == MEMBER ? &Events::OnReceivedInviteToLobby : &Events::OnReceivedSpectatorInviteToLobby,
        ReadFriend(backEnd, invited, player), lobby);
}

void Lobbies::Revoke(PlayerId player, const std::string& id) {
    const Id lobby = Own(player);
    const PlayerId invited = FindPlayer(backEnd, id);
    const auto sender =
        data.Find<PlayerId>("SELECT sender FROM lobby_invite WHERE lobby = ? AND player = ?", lobby, invited);
    if (!sender) return;
    // The lobby's owner takes back those of others as well.
    if (*sender != player) Owned(player);
    Withdraw(lobby, *sender, invited);
}

void Lobbies::Withdraw(const Id& lobby, PlayerId sender, PlayerId invited) {
    data.Run("DELETE FROM lobby_invite WHERE lobby = ? AND player = ?", lobby, invited);
    Tell(lobby, &Events::OnRevokeInviteToLobby, std::to_string(sender), std::to_string(invited));
    backEnd.Push(invited, &Events::OnRevokeInviteToLobby, std::to_string(sender), std::to_string(invited));
}

void Lobbies::Refuse(PlayerId player, const Id& lobby) {
    const auto sender =
        data.Find<PlayerId>("SELECT sender FROM lobby_invite WHERE lobby = ? AND player = ?", lobby, player);
    if (!sender) return;
    data.Run("DELETE FROM lobby_invite WHERE lobby = ? AND player = ?", lobby, player);
    Tell(lobby, &Events::OnRefuseInviteToLobby, std::to_string(*sender), std::to_string(player));
}

void Lobbies::Kick(PlayerId player, const std::string& id) {
    const Id lobby = Owned(player);
    const PlayerId kicked = FindPlayer(backEnd, id);
    if (kicked == player) throw InvalidArgumentRpcException();
    if (Own(kicked) != lobby) throw NotLobbyMemberRpcException();
    Tell(lobby, &Events::OnPlayerKickedFromLobby, std::to_string(player), std::to_string(kicked));
    Remove(kicked, lobby);
    backEnd.presenceChanged(kicked);
}

void Lobbies::SetOwner(const Id& lobby, PlayerId owner) {
    data.Run("UPDATE lobby SET owner = ? WHERE id = ?", owner, lobby);
    Tell(lobby, &Events::OnLobbyOwnerChanged, std::to_string(owner));
}

void Lobbies::SetType(PlayerId player, PlayerType type) {
    const Id lobby = Own(player);
    if (*data.Find<PlayerType>("SELECT type FROM lobby_player WHERE player = ?", player) == type) return;
    // Owners are members.
    if (data.Find<int>("SELECT 1 FROM lobby WHERE owner = ?", player))
        throw IncorrectLobbyParamRpcException();
    CheckPlace(lobby, type);
    data.Run("UPDATE lobby_player SET type = ? WHERE player = ?", type, player);
    Tell(lobby, &Events::OnLobbyPlayerTypeChanged, std::to_string(player), type);
}

// The owner's, but for what each member keeps for themselves. An empty value takes its key away.
void Lobbies::SetData(PlayerId player, const Dictionary& changes) {
    const Id lobby = Own(player);
    for (const auto& entry : changes.content()) {
        if (!IsOf(player, entry.key())) Owned(player);
        if (entry.value().empty()) {
            data.Run("DELETE FROM lobby_data WHERE lobby = ? AND key = ?", lobby, entry.key());
        } else {
            data.Run("INSERT OR REPLACE INTO lobby_data VALUES (?, ?, ?)", lobby, entry.key(), entry.value());
        }
    }
    size_t bytes = 0, ownBytes = 0;
    for (const auto& [key, value] :
         data.All<std::string, std::string>("SELECT key, value FROM lobby_data WHERE lobby = ?", lobby)) {
        bytes += key.size() + value.size();
        if (IsOf(player, key)) ownBytes += key.size() + value.size();
    }
    if (bytes > maxLobbyBytes || ownBytes > maxMemberBytes) throw IncorrectLobbyParamRpcException();
    Tell(lobby, &Events::OnLobbyDataChanged, changes);
}

void Lobbies::CheckPlace(const Id& lobby, PlayerType type) {
    CheckType(type);
    if (!data.Find<int>(R"(SELECT 1 FROM lobby WHERE id = ?1 AND
            (SELECT count(*) FROM lobby_player WHERE lobby = ?1 AND type = ?2) < CASE ?2 WHEN 0 THEN max_members ELSE max_spectators END)",
                        lobby, type)) {
        throw LobbyIsFullRpcException();
    }
}

Lobbies::Id Lobbies::Own(PlayerId player) {
    const auto lobby = data.Find<Id>("SELECT lobby FROM lobby_player WHERE player = ?", player);
    if (!lobby) throw NotInLobbyRpcException();
    return *lobby;
}

Lobbies::Id Lobbies::Owned(PlayerId player) {
    const Id lobby = Own(player);
    if (*data.Find<PlayerId>("SELECT owner FROM lobby WHERE id = ?", lobby) != player)
        throw NotLobbyOwnerRpcException();
    return lobby;
}

std::vector<PlayerId> Lobbies::PlayersOf(const Id& lobby) {
    return data.All<PlayerId>("SELECT player FROM lobby_player WHERE lobby = ? ORDER BY number", lobby);
}

std::optional<LobbyPlayerType> Lobbies::InvitationOf(PlayerId player, const Id& lobby) {
    return data.Find<PlayerType>("SELECT type FROM lobby_invite WHERE lobby = ? AND player = ?", lobby,
                                 player);
}

void Lobbies::CheckVisible(PlayerId player, const Id& lobby) {
    const auto type = data.Find<LobbyType>("SELECT type FROM lobby WHERE id = ?", lobby);
    if (!type) throw LobbyNotFoundRpcException();
    if (*type == PRIVATE && !InvitationOf(player, lobby) &&
        !data.Find<int>("SELECT 1 FROM lobby_player WHERE lobby = ? AND player = ?", lobby, player)) {
        throw LobbyJoinRestrictedRpcException();
    }
}

Lobby Lobbies::Read(PlayerId viewer, const Id& id) {
    const auto [owner, name, type, joinable, maxMembers, maxSpectators, room] =
        *data.Find<PlayerId, std::string, LobbyType, bool, int32_t, int32_t, std::optional<std::string>>(
            "SELECT owner, name, type, joinable, max_members, max_spectators, room FROM lobby WHERE id = ?",
            id);
    Lobby lobby;
    lobby.set_id(id);
    lobby.set_ownerplayerid(std::to_string(owner));
    lobby.set_name(name);
    lobby.set_lobbytype(type);
    lobby.set_joinable(joinable);
    lobby.set_maxmembers(maxMembers);
    lobby.set_maxspectators(maxSpectators);
    if (room) schema::Decode(*room, *lobby.mutable_photongame());
    for (const auto& [key, value] :
         data.All<std::string, std::string>("SELECT key, value FROM lobby_data WHERE lobby = ?", id)) {
        auto* const entry = lobby.add_data();
        entry->set_key(key);
        entry->set_value(value);
    }
    for (const auto& [player, as] : data.All<PlayerId, PlayerType>(
             "SELECT player, type FROM lobby_player WHERE lobby = ? ORDER BY number", id)) {
        *(as == MEMBER ? lobby.add_members() : lobby.add_spectators()) = ReadFriend(backEnd, viewer, player);
    }
    for (const auto& [player, as] : data.All<PlayerId, PlayerType>(
             "SELECT player, type FROM lobby_invite WHERE lobby = ? ORDER BY date", id)) {
        *(as == MEMBER ? lobby.add_invites() : lobby.add_spectatorinvites()) =
            ReadFriend(backEnd, viewer, player);
    }
    return lobby;
}

std::vector<Lobby> Lobbies::Search(PlayerId viewer, const std::vector<Filter>& filters) {
    if (filters.size() > maxFilters) throw InvalidArgumentRpcException();
    std::vector<Lobby> found;
    for (const Id& id : data.All<Id>("SELECT id FROM lobby WHERE type = ? AND joinable LIMIT 50", PUBLIC)) {
        const bool fits = std::all_of(filters.begin(), filters.end(), [&](const Filter& filter) {
            const auto value = data.Find<std::string>(
                "SELECT value FROM lobby_data WHERE lobby = ? AND key = ?", id, filter.name());
            return value && IsMet(filter, *value);
        });
        if (fits) found.push_back(Read(viewer, id));
    }
    return found;
}

}  // namespace

void AddLobbies(BackEnd& backEnd) {
    // This also keeps them for as long as there is the back end.
    backEnd.sessionEnds.push_back([lobbies = std::make_shared<Lobbies>(backEnd)](
                                      const BackEnd::Session& session) { lobbies->Lose(session.player); });
}

}  // namespace game
