#pragma once

#include <string>

#include "room/room_player.h"

namespace game {

// How many kills a player has made with a skin that counts them. They publish it themselves, for whoever sees
// the weapon.
struct StatTrackPlayerProperties {
    // The kills with a skin; 0 for one of which nothing was told.
    static int GetStatTrackValue(const RoomPlayer& player, int skinId) {
        return player.Properties().Get(Key(skinId), 0);
    }
    static void SetStatTrackValue(const RoomPlayer& player, int skinId, int value) {
        player.SetProperties({{Key(skinId), value}});
    }

private:
    static std::string Key(int skinId) { return "stattrack_value_" + std::to_string(skinId); }
};

}  // namespace game
