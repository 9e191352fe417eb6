/*
 * Carries a room request from its start to its end. Callbacks store a completion, while End polls
 * for it, destroys the operation's object and throws a stored failure to whoever awaits the task.
 * A refused request stores its failure before the wait, so it takes the same way out.
 */
#include "net/async_operation.h"

#include "core/routine_await_bridge.h"
#include "net/photon_exceptions.h"

namespace game {

// Succeeded() tells a failure by its pointer, so an empty one would pass for a success. The member
// is checked because the parameter has been moved from.
OperationCompletion::OperationCompletion(std::exception_ptr failure) : exception(std::move(failure)) {
    if (!exception) throw ArgumentNullException("exception");
}

Task<> AsyncOperationBase::End() {
    co_await WaitForCompletion();
    Finish();
}

Routine AsyncOperationBase::WaitForCompletion() {
    while (!completion) co_yield Wait::Seconds(0.1f);
}

void AsyncOperationBase::Finish() {
    logger.Info("Done");
    // Comes before the throw, which would skip it. The object lasts until the next frame, so the
    // completion can still be read below.
    Object::Destroy(Ref<Object>(&GetObject()));
    if (!completion->Succeeded()) std::rethrow_exception(completion->Exception());
}

void AsyncOperationBase::FailRefused(const char* operation) {
    Fail(PeerStateException(operation, RoomClient::Current().PeerState()));
}

void AsyncOperationBase::Succeed(RoomCallback callback) {
    logger.Info(ToText(callback));
    completion = OperationCompletion();
}

void AsyncOperationBase::SucceedJoined(bool isMessageQueueRunning) {
    Succeed(RoomCallback::JoinedRoom);
    RoomClient::Current().SetQueueRunning(isMessageQueueRunning);
}

void AsyncOperationBase::FailToJoin(RoomCallback callback, int16_t code, const std::string& text) {
    logger.Info(ToText(callback));
    Fail(JoinRoomFailedException(code, text));
}

void AsyncOperationBase::FailConnection(DisconnectCause cause) {
    logger.Warning(ToText(RoomCallback::ConnectionFailed) + " " + ToText(cause));
    Fail(PhotonConnectionFailedException(cause));
}

}  // namespace game
