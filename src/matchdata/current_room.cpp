#include "matchdata/current_room.h"

#include "engine/base/error.h"
#include "room/room_client.h"

namespace game {

Room& CurrentRoom() {
    const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
    if (!room) throw InvalidOperationException("There is no room");
    return *room;
}

}  // namespace game
