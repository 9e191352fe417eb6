#pragma once

#include "room/room.h"

namespace game {

// The room in which the match is played. InvalidOperationException while there is none, as after a lost
// connection.
Room& CurrentRoom();

}  // namespace game
