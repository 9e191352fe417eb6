#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/task.h"
#include "net/game_search.h"
#include "net/photon_server.h"

namespace game {

// Matchmaking: brings the client into a match room of a region: finds one, or makes one. One search at a
// time. Among the rooms that fit the room server chooses one (RoomHub::State::JoinRandom).
//
//     FindGameFilter filter(GameModeUtils::Load(GameModeNames::Defuse));
//     const GameSearchResult found = co_await PhotonMatchmaker::Find("fra", filter, progress,
//     cancellation.Token());
//
// After a success the client is in the room. Where it joined one, the room's messages wait until the match
// has loaded (RoomClient::SetQueueRunning). After a failure it is disconnected. Failures are those of
// PhotonAsync, CanceledException, an Exception for an unknown region, InvalidOperationException while another
// search is under way, and ArgumentNullException for a region of none.
class PhotonMatchmaker {
public:
    // Called with the server, the players online there, the round trip in milliseconds, and a text that is
    // empty so far.
    using SearchProgressHandler = std::function<void(const PhotonServer& location, int32_t online,
                                                     int32_t ping, const std::string& info)>;

    static bool IsSearching();
    // Searches of this client never end in that room again: it has no match.
    static void Avoid(const std::string& roomName);

    // Enters a room that fits, else a new one. Unless the filter says otherwise it goes on until somebody
    // else is there.
    static Task<GameSearchResult> Find(std::optional<std::string> region, FindGameFilter filter,
                                       SearchProgressHandler handler = {},
                                       CancellationToken cancellationToken = {});
    static Task<GameSearchResult> Create(std::optional<std::string> region, CreateGameOptions options,
                                         SearchProgressHandler handler = {},
                                         CancellationToken cancellationToken = {});
    // Makes or enters the one ranked room of the mode.
    static Task<GameSearchResult> CreateRankedGame(std::optional<std::string> region,
                                                   RankedGameFilter options,
                                                   SearchProgressHandler handler = {},
                                                   CancellationToken cancellationToken = {});
    // Enters a room by its name. Also fails with PrivateGameAccessException, unless the player's own lobby
    // plays there.
    static Task<> Join(std::optional<std::string> region, JoinGameOptions options,
                       SearchProgressHandler handler = {}, CancellationToken cancellationToken = {});
    static Task<> Disconnect();

    // The filter for a player, by the seconds that they have played in all.
    static SandboxFilter GetSandboxFilter(float timeInGame);
    // The whole name of a room.
    static std::string GetRoomName(const std::string& roomName, const GameMode& gameMode);
};

}  // namespace game
