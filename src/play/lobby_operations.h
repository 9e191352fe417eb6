#pragma once

#include <memory>
#include <string>

#include "engine/base/task.h"

namespace game {

struct OrvexPhotonGame;

// What players do with lobbies and matches from several screens. Each operation shows that it is under way,
// and tells the player itself what has failed: its task ends well in any case, and how things went is to be
// heard from the matchmaking service's events.
//
//     co_await LobbyOperations::JoinLobby(invite->LobbyId);
class LobbyOperations {
public:
    static constexpr int PublicLobbyMaxMembers = 5;
    static constexpr int LobbyMaxMembers = 10;

    // These three ask first whether a running match may be left.
    static Task<> CreateLobby();
    // Whoever is in a lobby leaves it for this one, if they agree.
    static Task<> JoinLobby(std::string lobbyId);
    // The match that a friend plays.
    static Task<> JoinGame(std::shared_ptr<const OrvexPhotonGame> photonGame, std::string gameVersion);

    // Asks first.
    static Task<> LeaveLobby();
    static Task<> RefuseLobbyInvite(std::string lobbyId);
    // The player is in a lobby.
    static Task<bool> InviteMember(std::string friendId);
    static Task<bool> InviteSpectator(std::string friendId);

    // Takes the signed-in player from the room that they are in into its match. The menu ends with that, and
    // is there again once the match is over.
    static void StartGame(bool fromLobby);
    // True when the player stays in a match.
    static Task<bool> IsBlockedByMatch();
    // The way back from a match into the menu. Whoever leaves a match early leaves the lobby, too.
    static void OnGameExit(bool gameFinished, const std::string& errorMsg);
};

}  // namespace game
