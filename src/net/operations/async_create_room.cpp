#include "net/operations/async_create_room.h"

#include "net/operations/photon_exceptions.h"

namespace game {

Task<> AsyncCreateRoom::CreateRoom(const std::string& roomName, const RoomOptions& roomOptions,
                                   const RoomLobby& typedLobby,
                                   const std::vector<std::string>& expectedUsers) {
    if (!RoomClient::Current().CreateRoom(roomName, roomOptions, typedLobby, expectedUsers))
        FailRefused("CreateRoom");
    return End();
}

void AsyncCreateRoom::OnCreateRoomFailed(const RoomArguments& codeAndText) {
    Fail(CreateRoomFailedException(std::any_cast<int16_t>(codeAndText.at(0)),
                                   std::any_cast<std::string>(codeAndText.at(1))));
}

void AsyncCreateRoom::OnJoinedRoom() {
    LogCallback(RoomCallback::JoinedRoom);
    Succeed();
}

}  // namespace game
