#pragma once

#include <string>
#include <vector>

#include "engine/base/task.h"
#include "net/operations/photon_exceptions.h"

namespace game {

// The requests to the room service as tasks. Each ends with success or with one PhotonOperationException; a
// refused request gives a task that has failed already. The headers of net/operations say how each can fail.
//
//     co_await PhotonAsync::Connect(server->Dns, 5055, "", AppVersion::GetVersion());
//     co_await PhotonAsync::JoinRoom(name, {}, false);
struct PhotonAsync {
    static Task<> Connect(const std::string& masterServerAddress, int port, const std::string& appId,
                          const std::string& gameVersion);
    static Task<> ConnectUsingSettings(const std::string& gameVersion);
    // Ends the connection. Never fails.
    static Task<> Disconnect();
    static Task<> LeaveRoom();
    static Task<> CreateRoom(const std::string& roomName, const RoomOptions& roomOptions,
                             const RoomLobby& typedLobby, const std::vector<std::string>& expectedUsers);
    // The flag of the operations that enter a room: whether messages of the room flow from the moment it is
    // entered, or wait for RoomClient::SetQueueRunning.
    static Task<> JoinRandomRoom(const RandomRoomRequest& request, bool isMessageQueueRunning);
    static Task<> JoinRoom(const std::string& roomName, const std::vector<std::string>& expectedUsers,
                           bool isMessageQueueRunning);
    static Task<> ReconnectAndRejoin(bool isMessageQueueRunning);
};

}  // namespace game
