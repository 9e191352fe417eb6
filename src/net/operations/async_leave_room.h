#pragma once

#include "net/operations/async_operation.h"

namespace game {

// Leaves the room and goes back to where others can be found. Without a connection there is nothing to leave,
// and it succeeds. Fails with PhotonConnectionFailedException.
class AsyncLeaveRoom : public AsyncOperation<AsyncLeaveRoom> {
public:
    Task<> LeaveRoom();

    void OnLeftRoom() override { LogCallback(RoomCallback::LeftRoom); }
    void OnConnectionFailed(DisconnectCause cause) override {
        FailConnection(RoomCallback::ConnectionFailed, cause);
    }
    void OnConnectedToMaster() override;
};

}  // namespace game
