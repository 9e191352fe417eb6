#pragma once

#include "net/operations/async_operation.h"

namespace game {

// Makes a room and enters it. Fails with CreateRoomFailedException, PhotonConnectionFailedException, or at
// once with PeerStateException.
class AsyncCreateRoom : public AsyncOperation<AsyncCreateRoom> {
public:
    Task<> CreateRoom(const std::string& roomName, const RoomOptions& roomOptions,
                      const RoomLobby& typedLobby, const std::vector<std::string>& expectedUsers);

    void OnCreateRoomFailed(int16_t code, const std::string& text) override;
    // The room is there; the player isn't in it yet.
    void OnCreatedRoom() override { LogCallback(RoomCallback::CreatedRoom); }
    void OnConnectionFailed(DisconnectCause cause) override {
        FailConnection(RoomCallback::ConnectionFailed, cause);
    }
    void OnJoinedRoom() override;
};

}  // namespace game
