#include "net/photon_async.h"

#include "core/routine_await_bridge.h"
#include "net/async_operation.h"
#include "net/delay.h"

namespace game {

// Each operation has the request that it sends, then the callbacks that it listens for.
namespace {

class AsyncConnect : public AsyncOperation<AsyncConnect> {
public:
    Task<> Connect(const std::string& masterServerAddress, int port, const std::string& appId,
                   const std::string& gameVersion) {
        logger.Info("Connect to " + masterServerAddress);
        if (!RoomClient::Current().Connect(masterServerAddress, port, appId, gameVersion))
            FailRefused("Connect");
        return End();
    }
    Task<> ConnectUsingSettings(const std::string& gameVersion) {
        if (!RoomClient::Current().ConnectUsingSettings(gameVersion)) FailRefused("ConnectUsingSettings");
        return End();
    }

    void OnJoinedLobby() override { Succeed(RoomCallback::JoinedLobby); }
    void OnFailedToConnect(DisconnectCause cause) override {
        logger.Info(ToText(RoomCallback::FailedToConnect) + "(" + ToText(cause) + ")");
        Fail(PhotonConnectionFailedException(cause));
    }
    void OnConnectedToMaster() override { Succeed(RoomCallback::ConnectedToMaster); }
};

class AsyncDisconnect : public AsyncOperation<AsyncDisconnect> {
public:
    Task<> Disconnect() {
        logger.Info("Disconnect");
        RoomClient& room = RoomClient::Current();
        if (room.PeerState() == RoomPeerState::Disconnected) {
            completion = OperationCompletion();
        } else {
            // While it is off, nobody hears of the end either.
            room.SetQueueRunning(true);
            room.Disconnect();
            co_await WaitForCompletion();
        }
        co_await SettleAndFinish();
    }

    void OnDisconnected() override { Succeed(RoomCallback::Disconnected); }

private:
    Task<> SettleAndFinish() {
        if (RoomClient::Current().PeerState() != RoomPeerState::Disconnected) {
            logger.Info("Invalid state, try fix it!");
            co_await Delay(2);
        }
        Finish();
    }
};

class AsyncLeaveRoom : public AsyncOperation<AsyncLeaveRoom> {
public:
    Task<> LeaveRoom() {
        logger.Info("Leave room");
        // Without a connection there is nothing to leave.
        if (!RoomClient::Current().LeaveRoom(true)) completion = OperationCompletion();
        return End();
    }

    void OnLeftRoom() override { logger.Info(ToText(RoomCallback::LeftRoom)); }
    void OnConnectionFailed(DisconnectCause cause) override { FailConnection(cause); }
    void OnConnectedToMaster() override { Succeed(RoomCallback::ConnectedToMaster); }
};

class AsyncCreateRoom : public AsyncOperation<AsyncCreateRoom> {
public:
    Task<> CreateRoom(const std::string& roomName, const RoomOptions& roomOptions,
                      const RoomLobby& typedLobby, const std::vector<std::string>& expectedUsers) {
        if (!RoomClient::Current().CreateRoom(roomName, roomOptions, typedLobby, expectedUsers))
            FailRefused("CreateRoom");
        return End();
    }

    void OnCreateRoomFailed(int16_t code, const std::string& text) override {
        Fail(CreateRoomFailedException(code, text));
    }
    // The room is there; the player isn't in it yet.
    void OnCreatedRoom() override { logger.Info(ToText(RoomCallback::CreatedRoom)); }
    void OnConnectionFailed(DisconnectCause cause) override { FailConnection(cause); }
    void OnJoinedRoom() override { Succeed(RoomCallback::JoinedRoom); }
};

class AsyncJoinRandomRoom : public AsyncOperation<AsyncJoinRandomRoom> {
public:
    Task<> JoinRandomRoom(const RandomRoomRequest& request, bool isMessageQueueRunning) {
        messageQueueRunningOnJoin = isMessageQueueRunning;
        logger.Info("JoinRandomRoom (" + request.filter + ")");
        if (!RoomClient::Current().JoinRandomRoom(request)) FailRefused("JoinRandomRoom");
        return End();
    }

    void OnJoinRoomFailed(int16_t code, const std::string& text) override {
        FailToJoin(RoomCallback::JoinRoomFailed, code, text);
    }
    void OnConnectionFailed(DisconnectCause cause) override { FailConnection(cause); }
    void OnJoinedRoom() override { SucceedJoined(messageQueueRunningOnJoin); }
    void OnRandomJoinFailed(int16_t code, const std::string& text) override {
        FailToJoin(RoomCallback::RandomJoinFailed, code, text);
    }

private:
    bool messageQueueRunningOnJoin = false;
};

class AsyncJoinRoom : public AsyncOperation<AsyncJoinRoom> {
public:
    Task<> JoinRoom(const std::string& roomName, const std::vector<std::string>& expectedUsers,
                    bool isMessageQueueRunning) {
        messageQueueRunningOnJoin = isMessageQueueRunning;
        logger.Info("JoinRoom (" + roomName + ")");
        if (!RoomClient::Current().JoinRoom(roomName, expectedUsers)) FailRefused("JoinRoom");
        return End();
    }

    void OnJoinRoomFailed(int16_t code, const std::string& text) override {
        FailToJoin(RoomCallback::JoinRoomFailed, code, text);
    }
    void OnConnectionFailed(DisconnectCause cause) override { FailConnection(cause); }
    void OnJoinedRoom() override { SucceedJoined(messageQueueRunningOnJoin); }

private:
    bool messageQueueRunningOnJoin = false;
};

class AsyncReconnectAndRejoin : public AsyncOperation<AsyncReconnectAndRejoin> {
public:
    Task<> ReconnectAndRejoin(bool isMessageQueueRunning) {
        messageQueueRunningOnJoin = isMessageQueueRunning;
        if (!RoomClient::Current().ReconnectAndRejoin()) Fail(RejoinRefusedException());
        return End();
    }

    void OnJoinRoomFailed(int16_t code, const std::string& text) override {
        const JoinRoomFailedException failure(code, text);
        logger.Info(ToText(RoomCallback::JoinRoomFailed) + " " + failure.Message());
        Fail(failure);
    }
    void OnFailedToConnect(DisconnectCause cause) override {
        FailAgain(RoomCallback::FailedToConnect, cause);
    }
    void OnConnectionFailed(DisconnectCause cause) override {
        FailAgain(RoomCallback::ConnectionFailed, cause);
    }
    void OnJoinedRoom() override { SucceedJoined(messageQueueRunningOnJoin); }

private:
    // No warning: the connection was lost before, and this is to be expected now and then.
    void FailAgain(RoomCallback callback, DisconnectCause cause) {
        logger.Info(ToText(callback) + " " + ToText(cause));
        Fail(PhotonConnectionFailedException(cause));
    }

    bool messageQueueRunningOnJoin = false;
};

}  // namespace

Task<> PhotonAsync::Connect(const std::string& masterServerAddress, int port, const std::string& appId,
                            const std::string& gameVersion) {
    return AsyncConnect::Create()->Connect(masterServerAddress, port, appId, gameVersion);
}

Task<> PhotonAsync::ConnectUsingSettings(const std::string& gameVersion) {
    return AsyncConnect::Create()->ConnectUsingSettings(gameVersion);
}

Task<> PhotonAsync::Disconnect() {
    return AsyncDisconnect::Create()->Disconnect();
}

Task<> PhotonAsync::LeaveRoom() {
    return AsyncLeaveRoom::Create()->LeaveRoom();
}

Task<> PhotonAsync::CreateRoom(const std::string& roomName, const RoomOptions& roomOptions,
                               const RoomLobby& typedLobby, const std::vector<std::string>& expectedUsers) {
    return AsyncCreateRoom::Create()->CreateRoom(roomName, roomOptions, typedLobby, expectedUsers);
}

Task<> PhotonAsync::JoinRandomRoom(const RandomRoomRequest& request, bool isMessageQueueRunning) {
    return AsyncJoinRandomRoom::Create()->JoinRandomRoom(request, isMessageQueueRunning);
}

Task<> PhotonAsync::JoinRoom(const std::string& roomName, const std::vector<std::string>& expectedUsers,
                             bool isMessageQueueRunning) {
    return AsyncJoinRoom::Create()->JoinRoom(roomName, expectedUsers, isMessageQueueRunning);
}

Task<> PhotonAsync::ReconnectAndRejoin(bool isMessageQueueRunning) {
    return AsyncReconnectAndRejoin::Create()->ReconnectAndRejoin(isMessageQueueRunning);
}

}  // namespace game
