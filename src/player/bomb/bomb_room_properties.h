#pragma once

#include "room/room.h"

namespace game {

// Who is to carry the bomb first, as the master has drawn them for the round.
struct BombRoomProperties {
    static void SetBomberId(RoomTable& batch, int playerId) { batch.Set("bomberId", playerId); }
    // The number of the player; -1 before the first round.
    static int GetBomberId(const Room& room) { return room.Properties().Get("bomberId", -1); }
};

}  // namespace game
