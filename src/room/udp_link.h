#pragma once

#include <memory>
#include <string>

#include "room/room_link.h"

namespace game {

// A connection to a hub over UDP. It keeps itself alive while nobody calls it, as when a map loads, and sends
// its last words after it was closed.
std::unique_ptr<RoomLink> OpenUdpLink(const std::string& host, int port);

}  // namespace game
