#pragma once

#include <vector>

#include "room/room_player.h"

namespace game {

// The best one to three players of a match.
class WinnersPodium {
public:
    // Takes the players in the order of their places. ArgumentException when there is no first one.
    explicit WinnersPodium(std::vector<RoomPlayer> players);
    // Takes the places one by one. A third without a second one is dropped. ArgumentNullException
    // "firstPlace" when that is nobody.
    WinnersPodium(const RoomPlayer& firstPlace, const RoomPlayer& secondPlace, const RoomPlayer& thirdPlace);

    const std::vector<RoomPlayer>& Players() const { return players; }
    const RoomPlayer& FirstPlace() const { return players[0]; }
    // The second player; nobody when the place is empty.
    RoomPlayer SecondPlace() const { return players.size() > 1 ? players[1] : nullptr; }
    RoomPlayer ThirdPlace() const { return players.size() > 2 ? players[2] : nullptr; }

private:
    std::vector<RoomPlayer> players;
};

}  // namespace game
