#pragma once

#include "room/room_protocol.h"

namespace game {

// The properties of a match room with which it is made. Searches see the first five.
struct RoomPropertyKeys {
    static constexpr const char* GameMode = "C0";           // text: the mode's name
    static constexpr const char* Level = "C1";              // text: the level's name
    static constexpr const char* GameState = gameStateKey;  // byte: the id of the match's state; the master's
    static constexpr const char* SandboxFilter = "C3";      // int32: SandboxFilter
    static constexpr const char* Rank = "C4";               // listed for ranked rooms, not set so far
    static constexpr const char* Region = "region";         // text: the server's location code
    static constexpr const char* GameType = "game_type";    // int32: GameType
    static constexpr const char* SessionId = "session_id";  // int32
};

}  // namespace game
