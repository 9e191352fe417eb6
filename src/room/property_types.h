#pragma once

#include <initializer_list>

#include "room/room_value.h"

namespace game {

// The types that players' properties must have, named once by whoever reads them:
//
//     static const PlayerPropertyTypes types{{"team", uint8_t()}, {"sticker*", 0}, {"health", nullptr}};
//
// A value of another type never arrives from others: it removes its key, for everybody alike. What has no
// type here (nullptr) each client knows by itself: from others only its removal counts. A table must have all
// that the table named here has, of the same types. A star stands for any ending. Keys that nobody has named
// may hold anything.
struct PlayerPropertyTypes {
    PlayerPropertyTypes(std::initializer_list<RoomEntry> types);
    // The properties that count among those that have arrived.
    static RoomTable Accept(const RoomTable& received);
};

// The types that rooms' properties must have.
struct RoomPropertyTypes {
    RoomPropertyTypes(std::initializer_list<RoomEntry> types);
    static RoomTable Accept(const RoomTable& received);
};

}  // namespace game
