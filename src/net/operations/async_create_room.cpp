#include "net/operations/async_create_room.h"

#include "core/routine_await_bridge.h"
#include "net/operations/photon_exceptions.h"

namespace game {

Task<> AsyncCreateRoom::CreateRoom(std::string roomName, RoomOptions roomOptions, RoomLobby typedLobby,
                                   std::vector<std::string> expectedUsers) {
    if (RoomClient::Current().CreateRoom(roomName, roomOptions, typedLobby, expectedUsers)) {
        co_await WaitForCompletion();
    } else {
        FailRefused("CreateRoom");
    }
    Finish();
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
