#pragma once

#include <vector>

#include "room/room_player.h"

namespace game {

// The best one to three players of a match.
class WinnersPodium {
public:
    // In the order of their places. ArgumentException when there is no first one.
    explicit WinnersPodium(std::vector<RoomPlayer> players);
    // A third place without a second one is dropped. ArgumentNullException "firstPlace" when that is nobody.
    WinnersPodium(const RoomPlayer& firstPlace, const RoomPlayer& secondPlace, const RoomPlayer& thirdPlace);

    const std::vector<RoomPlayer>& Players() const { return players; }
    const RoomPlayer& FirstPlace() const { return players[0]; }
    // Nobody when the place is empty.
    RoomPlayer SecondPlace() const { return players.size() > 1 ? players[1] : nullptr; }
    RoomPlayer ThirdPlace() const { return players.size() > 2 ? players[2] : nullptr; }

private:
    std::vector<RoomPlayer> players;
};

}  // namespace game
