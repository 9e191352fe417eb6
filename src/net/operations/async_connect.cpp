#include "net/operations/async_connect.h"

#include "core/routine_await_bridge.h"
#include "net/delay.h"
#include "net/operations/photon_exceptions.h"

namespace game {

Task<> AsyncConnect::Connect(std::string masterServerAddress, int port, std::string appId,
                             std::string gameVersion) {
    logger.Info("Connect to " + masterServerAddress);
    if (RoomClient::Current().Connect(masterServerAddress, port, appId, gameVersion)) {
        co_await WaitForCompletion();
    } else {
        FailRefused("Connect");
    }
    Finish();
}

Task<> AsyncConnect::ConnectUsingSettings(std::string gameVersion) {
    if (RoomClient::Current().ConnectUsingSettings(gameVersion)) {
        co_await WaitForCompletion();
    } else {
        FailRefused("ConnectUsingSettings");
    }
    Finish();
}

void AsyncConnect::OnJoinedLobby() {
    LogCallback(RoomCallback::JoinedLobby);
    Succeed();
}

void AsyncConnect::OnFailedToConnect(DisconnectCause cause) {
    logger.Info(ToText(RoomCallback::FailedToConnect) + "(" + ToText(cause) + ")");
    Fail(PhotonConnectionFailedException(cause));
}

void AsyncConnect::OnConnectedToMaster() {
    LogCallback(RoomCallback::ConnectedToMaster);
    Succeed();
}

Task<> AsyncDisconnect::Disconnect() {
    logger.Info("Disconnect");
    RoomClient& room = RoomClient::Current();
    if (room.PeerState() != RoomPeerState::Disconnected) {
        // While it is off, nobody hears of the end either.
        room.SetQueueRunning(true);
        room.Disconnect();
        co_await WaitForCompletion();
    } else {
        Succeed();
    }
    co_await SettleAndFinish();
}

Task<> AsyncDisconnect::SettleAndFinish() {
    if (RoomClient::Current().PeerState() != RoomPeerState::Disconnected) {
        logger.Info("Invalid state, try fix it!");
        co_await Delay(2);
    }
    Finish();
}

void AsyncDisconnect::OnDisconnected() {
    LogCallback(RoomCallback::Disconnected);
    Succeed();
}

}  // namespace game
