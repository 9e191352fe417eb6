#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/text/enum_names.h"
#include "room/room_value.h"

namespace game {

// Where a room is listed. Rooms are found only in the lobby that was named when they were created.
struct RoomLobby {
    enum class Kind : uint8_t { Default, Sql };
    std::string name;
    Kind kind = Kind::Default;
    bool operator==(const RoomLobby&) const = default;
};

// How a room is created: who finds it, how many it takes, and how long it waits for them.
struct RoomOptions {
    // Found by random joins. Joining by name works either way.
    bool isVisible = true;
    // 0 is as many as the service takes.
    uint8_t maxPlayers = 0;
    // Milliseconds that a player who lost the connection keeps the place.
    uint32_t playerTimeToLive = 0;
    // Milliseconds that the room outlives its last player.
    uint32_t emptyRoomTimeToLive = 0;
    // Whether players see each other's user ids.
    bool publishUserIds = false;
    RoomTable properties = {};
    // The keys that lobby filters see.
    std::vector<std::string> listedProperties = {};
};

enum class RoomMatching : uint8_t {
    FillRooms,  // the oldest room with a free place
    Serial,     // one after the other
    Random,
    Count
};

// What a random join looks for.
struct RandomRoomRequest {
    // Values that listed properties must have.
    RoomTable properties = {};
    // 0 accepts any.
    uint8_t maxPlayers = 0;
    RoomMatching matching = RoomMatching::FillRooms;
    RoomLobby lobby = {};
    // Up to 8 conditions on listed properties, for SQL lobbies:
    // `C0="Defuse" AND C2<=19 AND C1 IN ('A','B') AND C3=1`
    std::string filter = {};
    // User ids for whom places are kept as well.
    std::vector<std::string> expectedUsers = {};
};

// Why the service refused to create or join a room.
enum class RoomCode : int16_t {
    InvalidRequest = 32700,
    SlotError = 32742,      // no places for the expected users
    UnknownPlayer = 32748,  // the room doesn't know the player who wants to come back
    TryAgain = 32749,
    UserLimit = 32757,
    NoSuchRoom = 32758,
    NoMatch = 32760,
    RoomFull = 32765,
    NameExists = 32766,
};

enum class DisconnectCause : uint16_t {
    None = 0,
    Unreachable = 1,  // the server didn't answer
    TimedOut = 2,     // nothing was heard for the disconnect time-out
    ClosedByServer = 3,
    ClosedByClient = 4,  // a disconnect ended a request under way
    InvalidVersion = 5,
    ServerUserLimit = 1042,
};
ENUM_NAMES(DisconnectCause, {"None", DisconnectCause::None}, {"Unreachable", DisconnectCause::Unreachable},
           {"TimedOut", DisconnectCause::TimedOut}, {"ClosedByServer", DisconnectCause::ClosedByServer},
           {"ClosedByClient", DisconnectCause::ClosedByClient},
           {"InvalidVersion", DisconnectCause::InvalidVersion},
           {"ServerUserLimit", DisconnectCause::ServerUserLimit});

}  // namespace game
