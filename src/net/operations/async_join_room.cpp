#include "net/operations/async_join_room.h"

#include "core/routine_await_bridge.h"
#include "net/operations/photon_exceptions.h"

namespace game {

Task<> AsyncJoinRandomRoom::JoinRandomRoom(RandomRoomRequest request, bool isMessageQueueRunning) {
    messageQueueRunningOnJoin = isMessageQueueRunning;
    logger.Info("JoinRandomRoom (" + request.filter + ")");
    if (RoomClient::Current().JoinRandomRoom(request)) {
        co_await WaitForCompletion();
    } else {
        FailRefused("JoinRandomRoom");
    }
    Finish();
}

Task<> AsyncJoinRoom::JoinRoom(std::string roomName, std::vector<std::string> expectedUsers,
                               bool isMessageQueueRunning) {
    messageQueueRunningOnJoin = isMessageQueueRunning;
    logger.Info("JoinRoom (" + roomName + ")");
    if (RoomClient::Current().JoinRoom(roomName, expectedUsers)) {
        co_await WaitForCompletion();
    } else {
        FailRefused("JoinRoom");
    }
    Finish();
}

Task<> AsyncReconnectAndRejoin::ReconnectAndRejoin(bool isMessageQueueRunning) {
    messageQueueRunningOnJoin = isMessageQueueRunning;
    if (RoomClient::Current().ReconnectAndRejoin()) {
        co_await WaitForCompletion();
    } else {
        Fail(RejoinRefusedException());
    }
    Finish();
}

void AsyncReconnectAndRejoin::OnJoinRoomFailed(const RoomArguments& codeAndText) {
    const JoinRoomFailedException failure(std::any_cast<int16_t>(codeAndText.at(0)),
                                          std::any_cast<std::string>(codeAndText.at(1)));
    logger.Info(ToText(RoomCallback::JoinRoomFailed) + " " + failure.Message());
    Fail(failure);
}

void AsyncReconnectAndRejoin::FailAgain(RoomCallback callback, DisconnectCause cause) {
    logger.Info(ToText(callback) + " " + ToText(cause));
    Fail(PhotonConnectionFailedException(cause));
}

}  // namespace game
