/*
 * Asks for a new room and waits until the player is inside. The callback for the created room is
 * merely logged; success comes with the joined one, so whoever awaits the task can rely on being
 * in the room.
 */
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

void AsyncCreateRoom::OnCreateRoomFailed(int16_t code, const std::string& text) {
    Fail(CreateRoomFailedException(code, text));
}

void AsyncCreateRoom::OnJoinedRoom() {
    LogCallback(RoomCallback::JoinedRoom);
    Succeed();
}

}  // namespace game
