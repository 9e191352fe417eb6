#pragma once

#include "net/operations/async_operation.h"

namespace game {

// Connects to a server of the room service. Fails with PhotonConnectionFailedException, or at once with
// PeerStateException unless the client is disconnected.
class AsyncConnect : public AsyncOperation<AsyncConnect> {
public:
    Task<> Connect(const std::string& masterServerAddress, int port, const std::string& appId,
                   const std::string& gameVersion);
    // Connects to the address that the room client has stored.
    Task<> ConnectUsingSettings(const std::string& gameVersion);

    void OnJoinedLobby() override;
    void OnFailedToConnect(DisconnectCause cause) override;
    void OnConnectedToMaster() override;
};

// Ends the connection, if there is one. Never fails.
class AsyncDisconnect : public AsyncOperation<AsyncDisconnect> {
public:
    Task<> Disconnect();

    void OnDisconnected() override;
};

}  // namespace game
