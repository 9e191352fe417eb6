#pragma once

#include <vector>

#include "room/room_player.h"

namespace game {

// How players are ranked: by score, and by fewer deaths where that is equal. Modes with a ranking of their
// own derive from it.
class PlayerScoreComparer {
public:
    virtual ~PlayerScoreComparer() = default;
    // Above 0 when x ranks higher, below 0 when y does.
    virtual int Compare(const RoomPlayer& x, const RoomPlayer& y) const;

    // The players in order, the best first. Equals keep their order.
    std::vector<RoomPlayer> Order(std::vector<RoomPlayer> players) const;
};

}  // namespace game
