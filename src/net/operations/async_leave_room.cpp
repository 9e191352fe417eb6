/*
 * Leaves the room and succeeds once the client is back at the master server; a refused request
 * counts as success too.
 */
#include "net/operations/async_leave_room.h"

#include "room/room_client.h"

namespace game {

Task<> AsyncLeaveRoom::LeaveRoom() {
    logger.Info("Leave room");
    if (!RoomClient::Current().LeaveRoom(true)) Succeed();
    return End();
}

void AsyncLeaveRoom::OnConnectedToMaster() {
    LogCallback(RoomCallback::ConnectedToMaster);
    Succeed();
}

}  // namespace game
