#pragma once

#include <optional>
#include <string>

#include "room/room_value.h"

namespace game {

// What a player brings along when they enter a match.
struct PlayerAttributes {
    // The player's id at the back end.
    std::string Uid;
    std::string Nickname;
    // The player's picture, as a file.
    std::optional<RoomBytes> Avatar;
    // The number of the badge's inventory definition; 0 for none.
    int BadgeId = 0;
    // Whether they came together with others.
    bool FromLobby = false;
    bool IsBot = false;

    // Makes a player of a test, with a made-up name and no picture.
    static PlayerAttributes CreateRandom(bool bot);
};

}  // namespace game
