#pragma once

#include "backend/schema/matchmaking_message.pb.h"
#include "localbackend/back_end.h"

namespace game {

class MatchmakingRemoteEventListener;

// Parties: players who are together before and after matches. A lobby lasts as long as somebody is in it, and
// nobody is in one without being connected.
class Lobbies {
public:
    // Adds the matchmaking methods to the back end.
    explicit Lobbies(BackEnd& backEnd);

private:
    using Id = std::string;
    using Lobby = schema::matchmaking::Lobby;
    using PlayerType = schema::matchmaking::LobbyPlayerType;
    using Listener = MatchmakingRemoteEventListener;

    void MakeTables();
    void AddMembership();
    void AddSettings();
    void AddQueries();

    Lobby Create(PlayerId player, const std::string& name, schema::matchmaking::LobbyType type,
                 int32_t maxMembers, int32_t maxSpectators);
    // Takes a player out of their lobby, if they are in one.
    void Leave(PlayerId player);
    // Called when a player's connection has ended.
    void Lose(PlayerId player);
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
    void SetData(PlayerId player, const schema::common::Dictionary& changes);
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
    std::vector<Lobby> Search(PlayerId viewer, const std::vector<schema::common::Filter>& filters);

    // Tells everybody in the lobby.
    template <class... Params>
    void Tell(const Id& lobby, RemoteEvent<void(Params...)> Listener::* event,
              const std::type_identity_t<Params>&... params) {
        for (const PlayerId player : PlayersOf(lobby)) backEnd.Push(player, event, params...);
    }

    BackEnd& backEnd;
    Database& data;
};

}  // namespace game
