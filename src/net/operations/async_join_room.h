#pragma once

#include "net/operations/async_operation.h"

namespace game {

// Operations that enter a room which exists. Once inside, the room's messages flow or wait, as the caller
// asked. They fail with JoinRoomFailedException or PhotonConnectionFailedException, or at once when they are
// refused.

// Enters any room that fits. Refused with PeerStateException.
class AsyncJoinRandomRoom : public AsyncOperation<AsyncJoinRandomRoom> {
public:
    Task<> JoinRandomRoom(const RandomRoomRequest& request, bool isMessageQueueRunning);

    void OnJoinRoomFailed(int16_t code, const std::string& text) override {
        FailToJoin(RoomCallback::JoinRoomFailed, code, text);
    }
    void OnConnectionFailed(DisconnectCause cause) override {
        FailConnection(RoomCallback::ConnectionFailed, cause);
    }
    void OnJoinedRoom() override { SucceedJoined(messageQueueRunningOnJoin); }
    void OnRandomJoinFailed(int16_t code, const std::string& text) override {
        FailToJoin(RoomCallback::RandomJoinFailed, code, text);
    }

private:
    bool messageQueueRunningOnJoin = false;
};

// Enters the room of that name. Refused with PeerStateException.
class AsyncJoinRoom : public AsyncOperation<AsyncJoinRoom> {
public:
    Task<> JoinRoom(const std::string& roomName, const std::vector<std::string>& expectedUsers,
                    bool isMessageQueueRunning);

    void OnJoinRoomFailed(int16_t code, const std::string& text) override {
        FailToJoin(RoomCallback::JoinRoomFailed, code, text);
    }
    void OnConnectionFailed(DisconnectCause cause) override {
        FailConnection(RoomCallback::ConnectionFailed, cause);
    }
    void OnJoinedRoom() override { SucceedJoined(messageQueueRunningOnJoin); }

private:
    bool messageQueueRunningOnJoin = false;
};

// Goes back into the last room as the same player, after the connection was lost (reconnect). Refused with
// RejoinRefusedException.
class AsyncReconnectAndRejoin : public AsyncOperation<AsyncReconnectAndRejoin> {
public:
    Task<> ReconnectAndRejoin(bool isMessageQueueRunning);

    void OnJoinRoomFailed(int16_t code, const std::string& text) override;
    void OnFailedToConnect(DisconnectCause cause) override {
        FailAgain(RoomCallback::FailedToConnect, cause);
    }
    void OnConnectionFailed(DisconnectCause cause) override {
        FailAgain(RoomCallback::ConnectionFailed, cause);
    }
    void OnJoinedRoom() override { SucceedJoined(messageQueueRunningOnJoin); }

private:
    // Fails, after the connection was lost before: no more than that is to be expected now and then.
    void FailAgain(RoomCallback callback, DisconnectCause cause);

    bool messageQueueRunningOnJoin = false;
};

}  // namespace game
