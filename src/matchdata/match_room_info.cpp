#include "matchdata/match_room_info.h"

#include "engine/base/error.h"

namespace game {

MatchRoomInfo::MatchRoomInfo(std::string_view gameMode, std::string_view levelName, int maxPlayers)
    : gameMode(gameMode), levelName(levelName), maxPlayers(maxPlayers) {
    if (!gameMode.data()) throw ArgumentNullException("gameMode");
    if (!levelName.data()) throw ArgumentNullException("levelName");
    if (maxPlayers <= 0) throw ArgumentOutOfRangeException("maxPlayers");
}

}  // namespace game
