#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/text/enum_names.h"
#include "modes/game_mode.h"
#include "modes/level_definition.h"
#include "net/photon_exceptions.h"

namespace game {

// Matchmaking keeps new players and experienced ones apart.
enum class SandboxFilter : int32_t {
    None = 0,
    True = 1,  // has played less than two hours in all
    False = 2,
};

// Who may come into a room. Random searches find public ones only; a private one takes the expected players.
enum class GameType : int32_t { Public = 0, FriendsOnly = 1, Private = 2 };
ENUM_NAMES(GameType, {"Public", GameType::Public}, {"FriendsOnly", GameType::FriendsOnly},
           {"Private", GameType::Private});

// What every search says of its player.
struct GameSearchParameters {
    // The player's id at the back end; empty leaves the room client's own.
    std::string UserId;
    std::string NickName;
    // The list of rooms; empty is the lobby of this version.
    std::string LobbyName;
    game::SandboxFilter SandboxFilter = game::SandboxFilter::None;
};

// A room to make.
struct CreateGameOptions : GameSearchParameters {
    // ArgumentNullException "gameMode" without a mode.
    explicit CreateGameOptions(Ref<game::GameMode> gameMode);

    Ref<game::GameMode> GameMode;
    // The levels, of which one is played; any of the mode's when there are none.
    std::vector<Ref<LevelDefinition>> Levels;
    // The user ids for whom places are kept.
    std::vector<std::string> ExpectedPlayers;
    game::GameType GameType = game::GameType::Public;
    int32_t SessionId = 0;
    // The part of the room's name after the mode's; a new one when it is empty.
    std::string RoomName;
};

// A room to find, or to make when there is none.
struct FindGameFilter : GameSearchParameters {
    // ArgumentNullException "gameMode" without a mode.
    explicit FindGameFilter(Ref<game::GameMode> gameMode);

    Ref<game::GameMode> GameMode;
    // The levels that will do; any when there are none.
    std::vector<Ref<LevelDefinition>> Levels;
    // The user ids for whom places are kept.
    std::vector<std::string> ExpectedPlayers;
    // Whether to take a room in which they are alone.
    bool SkipWaitForPlayers = false;
    // Whether to look only for matches that have hardly begun.
    bool RecentlyStarted = false;
};

// A ranked room to make for the expected players.
struct RankedGameFilter : FindGameFilter {
    using FindGameFilter::FindGameFilter;
};

// A room to enter by its whole name.
struct JoinGameOptions : GameSearchParameters {
    explicit JoinGameOptions(std::string roomName) : RoomName(std::move(roomName)) {}

    std::string RoomName;
    // Whether their own lobby plays there: they may come into a private room that doesn't expect them, to
    // watch.
    bool IsOwnLobby = false;
};

struct GameSearchResult {
    // The server's location code.
    std::string Region;
    std::string RoomName;
};

// Fails a search: the room is private and doesn't expect this player.
class PrivateGameAccessException : public PhotonOperationException {};

}  // namespace game
