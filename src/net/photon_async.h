#pragma once

#include <string>
#include <vector>

#include "engine/base/task.h"
#include "net/photon_exceptions.h"

namespace game {

// The requests to the room service as tasks. Each ends with success or with one PhotonOperationException. A
// request that the room client refuses gives a task that has failed already, mostly with PeerStateException;
// a connection that is lost or can't be had fails it with PhotonConnectionFailedException.
//
//     co_await PhotonAsync::Connect(server->Dns, 5055, "", AppVersion::GetVersion());
//     co_await PhotonAsync::JoinRoom(name, {}, false);
struct PhotonAsync {
    static Task<> Connect(const std::string& masterServerAddress, int port, const std::string& appId,
                          const std::string& gameVersion);
    // Connects to the address that the room client has stored.
    static Task<> ConnectUsingSettings(const std::string& gameVersion);
    // Ends the connection, if there is one. Never fails.
    static Task<> Disconnect();
    // Leaves the room and goes back to where others can be found. Succeeds at once without a connection.
    static Task<> LeaveRoom();
    // Makes a room and enters it. Also fails with CreateRoomFailedException.
    static Task<> CreateRoom(const std::string& roomName, const RoomOptions& roomOptions,
                             const RoomLobby& typedLobby, const std::vector<std::string>& expectedUsers);

    // These enter a room that exists, and also fail with JoinRoomFailedException. The flag says whether the
    // room's messages flow from the moment it is entered, or wait for RoomClient::SetQueueRunning.

    // Enters any room that fits.
    static Task<> JoinRandomRoom(const RandomRoomRequest& request, bool isMessageQueueRunning);
    static Task<> JoinRoom(const std::string& roomName, const std::vector<std::string>& expectedUsers,
                           bool isMessageQueueRunning);
    // Goes back into the last room as the same player, after the connection was lost. Refused with
    // RejoinRefusedException.
    static Task<> ReconnectAndRejoin(bool isMessageQueueRunning);
};

}  // namespace game
