#pragma once

#include <string>
#include <string_view>

namespace game {

// What a match is, told when it is ready.
class MatchRoomInfo {
public:
    // ArgumentNullException for a name that is none (a default string_view), ArgumentOutOfRangeException for
    // a limit that is not above 0; each names the parameter.
    MatchRoomInfo(std::string_view gameMode, std::string_view levelName, int maxPlayers);

    const std::string& GameMode() const { return gameMode; }
    const std::string& LevelName() const { return levelName; }
    int MaxPlayers() const { return maxPlayers; }

private:
    std::string gameMode;
    std::string levelName;
    int maxPlayers;
};

// Arguments of the events that a match ends, for this player and for all.
struct GameExitEventArgs {};
struct GameFinishedEventArgs {};

}  // namespace game
