#pragma once

#include <atomic>
#include <string>
#include <string_view>
#include <thread>

#include "engine/base/guarded.h"
#include "engine/base/task.h"
#include "matchdata/player_attributes.h"

namespace game {

class GameController;

// A bot: a whole client without window, picture and sound, on a thread of its own. It goes on to the next
// match like people do.
class BotPlayer {
public:
    // Enters a room by its name, at a server that runs at the usual port.
    BotPlayer(std::string server, const std::string& room, PlayerAttributes attributes);
    // Doesn't return before they have left.
    ~BotPlayer();

    void Leave() { isLeaving = true; }
    bool IsLeaving() const { return isLeaving; }
    // They are nowhere any more: they have left, or couldn't enter.
    bool HasLeft() const { return hasLeft; }
    // The match runs for them.
    bool IsPlaying() const { return isPlaying; }
    // Where they are or want to be.
    std::string RoomName() const { return room; }
    const std::string& Nickname() const { return attributes.Nickname; }
    // The other team is smaller.
    bool IsInLargerTeam() const { return isInLargerTeam; }

    // Whether a user of a room's service is one of them.
    static bool IsBotId(std::string_view userId) { return userId.starts_with(idPrefix); }

private:
    static constexpr std::string_view idPrefix = "bot-";

    void Run();
    Task<> Enter();
    void Look();
    void MakeRoom(GameController& match);

    const std::string server;
    const PlayerAttributes attributes;
    std::atomic<bool> isLeaving{false};
    std::atomic<bool> hasLeft{false};
    std::atomic<bool> isPlaying{false};
    std::atomic<bool> isInLargerTeam{false};
    Guarded<std::string> room;
    std::thread thread;
};

}  // namespace game
