#include "net/photon_async.h"

#include "net/operations/async_connect.h"
#include "net/operations/async_create_room.h"
#include "net/operations/async_join_room.h"
#include "net/operations/async_leave_room.h"

namespace game {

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
