#pragma once

#include <optional>
#include <string>

#include "room/room_value.h"

namespace game {

// Who enters a match.
struct PlayerAttributes {
    // Their id at the back end.
    std::string Uid;
    std::string Nickname;
    // A picture file.
    std::optional<RoomBytes> Avatar;
    // An inventory definition; 0 for none.
    int BadgeId = 0;
    // They came together with others.
    bool FromLobby = false;
    bool IsBot = false;

    // Somebody with a made-up name, for tests.
    static PlayerAttributes CreateRandom(bool bot);
};

}  // namespace game
