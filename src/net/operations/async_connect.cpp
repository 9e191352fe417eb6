/*
 * Connects to the room service and disconnects from it, as tasks. Connecting sends a request and
 * leaves the rest to End, and a callback for the lobby or for the master server completes it.
 * Disconnecting has a course of its own, because there may be no connection to end and the
 * client's state is looked at once more afterwards.
 */
#include "net/operations/async_connect.h"

#include "core/routine_await_bridge.h"
#include "net/delay.h"
#include "net/operations/photon_exceptions.h"

namespace game {

Task<> AsyncConnect::Connect(const std::string& masterServerAddress, int port, const std::string& appId,
                             const std::string& gameVersion) {
    logger.Info("Connect to " + masterServerAddress);
    // A refusal doesn't return early: End finds the failure, cleans up the object and throws it to
    // the awaiting caller.
    if (!RoomClient::Current().Connect(masterServerAddress, port, appId, gameVersion)) FailRefused("Connect");
    return End();
}

Task<> AsyncConnect::ConnectUsingSettings(const std::string& gameVersion) {
    if (!RoomClient::Current().ConnectUsingSettings(gameVersion)) FailRefused("ConnectUsingSettings");
    return End();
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
    if (room.PeerState() == RoomPeerState::Disconnected) {
        // No callback would come for a connection that doesn't exist, and the wait would never
        // end. Finish needs a completion all the same.
        Succeed();
    } else {
        // While it is off, nobody hears of the end either.
        room.SetQueueRunning(true);
        room.Disconnect();
        co_await WaitForCompletion();
    }
    // Gives a client that still reports another state two seconds of real time. The state isn't
    // asked again after that.
    if (room.PeerState() != RoomPeerState::Disconnected) {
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
