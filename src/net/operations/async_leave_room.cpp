#include "net/operations/async_leave_room.h"

#include "core/routine_await_bridge.h"
#include "room/room_client.h"

namespace game {

Task<> AsyncLeaveRoom::LeaveRoom() {
    logger.Info("Leave room");
    if (RoomClient::Current().LeaveRoom(true)) {
        co_await WaitForCompletion();
    } else {
        Succeed();
    }
    Finish();
}

void AsyncLeaveRoom::OnConnectedToMaster() {
    LogCallback(RoomCallback::ConnectedToMaster);
    Succeed();
}

}  // namespace game
