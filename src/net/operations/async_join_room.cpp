/*
 * Enters rooms in three ways: any that fits, one by name, or the last one again after a lost
 * connection. Each request first stores whether messages shall flow, then asks the room client and
 * hands over to End. The stored flag is read when the callback for the joined room arrives.
 */
#include "net/operations/async_join_room.h"

#include "net/operations/photon_exceptions.h"

namespace game {

Task<> AsyncJoinRandomRoom::JoinRandomRoom(const RandomRoomRequest& request, bool isMessageQueueRunning) {
    // Stored before the request goes out, so that OnJoinedRoom finds the caller's choice and not
    // the default, which holds messages back.
    messageQueueRunningOnJoin = isMessageQueueRunning;
    logger.Info("JoinRandomRoom (" + request.filter + ")");
    if (!RoomClient::Current().JoinRandomRoom(request)) FailRefused("JoinRandomRoom");
    return End();
}

Task<> AsyncJoinRoom::JoinRoom(const std::string& roomName, const std::vector<std::string>& expectedUsers,
                               bool isMessageQueueRunning) {
    messageQueueRunningOnJoin = isMessageQueueRunning;
    logger.Info("JoinRoom (" + roomName + ")");
    if (!RoomClient::Current().JoinRoom(roomName, expectedUsers)) FailRefused("JoinRoom");
    return End();
}

Task<> AsyncReconnectAndRejoin::ReconnectAndRejoin(bool isMessageQueueRunning) {
    messageQueueRunningOnJoin = isMessageQueueRunning;
    if (!RoomClient::Current().ReconnectAndRejoin()) Fail(RejoinRefusedException());
    return End();
}

void AsyncReconnectAndRejoin::OnJoinRoomFailed(int16_t code, const std::string& text) {
    // Made before logging, so that the log shows the message of the very failure that is thrown.
    const JoinRoomFailedException failure(code, text);
    logger.Info(ToText(RoomCallback::JoinRoomFailed) + " " + failure.Message());
    Fail(failure);
}

void AsyncReconnectAndRejoin::FailAgain(RoomCallback callback, DisconnectCause cause) {
    logger.Info(ToText(callback) + " " + ToText(cause));
    Fail(PhotonConnectionFailedException(cause));
}

}  // namespace game
