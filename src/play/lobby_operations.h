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

    // Makes a lobby. This and the two below ask first whether a running match may be left.
    static Task<> CreateLobby();
    // Enters a lobby. Whoever is in another one leaves it, if they agree.
    static Task<> JoinLobby(std::string lobbyId);
    // Enters the match that a friend plays.
    static Task<> JoinGame(std::shared_ptr<const OrvexPhotonGame> photonGame, std::string gameVersion);

    // Leaves the lobby, after a question.
    static Task<> LeaveLobby();
    static Task<> RefuseLobbyInvite(std::string lobbyId);
    // Invites a friend into the lobby in which the player is.
    static Task<> InviteMember(std::string friendId);
    static Task<> InviteSpectator(std::string friendId);

    // Takes the signed-in player from the room that they are in into its match. The menu ends with that, and
    // is there again once the match is over.
    static void StartGame(bool fromLobby);
    // Asks the player to leave a running match. True when they stay in it.
    static Task<bool> IsBlockedByMatch();
    // The way back from a match into the menu. Whoever leaves a match early leaves the lobby, too.
    static void OnGameExit(bool gameFinished, const std::string& errorMsg);
};

}  // namespace game
