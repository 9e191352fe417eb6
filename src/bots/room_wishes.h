#pragma once

#include <string>
#include <vector>

namespace game {

class RoomHub;

// How many bots a room takes.
struct RoomWish {
    std::string room;
    // Beyond this some have to leave.
    int most = 0;
    // Whether more of them may come.
    bool isOpen = false;
    bool operator==(const RoomWish&) const = default;
};

// For each public match of the hub, so many at most in all of them together. They fill it up to one place,
// which stays free for somebody else, once a person has chosen a team there, and leave it to those who come.
// Where nobody is and nobody is expected, nobody plays.
std::vector<RoomWish> GetRoomWishes(const RoomHub& hub, int limit);

// The people in its rooms now, bots not counted.
int CountPeople(const RoomHub& hub);

}  // namespace game
