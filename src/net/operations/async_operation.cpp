/*
 * Holds what the room operations share: joining the listeners, waiting, ending, and turning
 * callbacks into a result. Callbacks and the waiting task meet in the completion, which the former
 * set and the latter polls. Finish then destroys the object and returns or throws.
 */
#include "net/operations/async_operation.h"

#include "core/routine_await_bridge.h"
#include "net/operations/photon_exceptions.h"

namespace game {

// Copies the address and server when the failure is made, as the client may have moved on to
// another by the time it is caught.
PhotonConnectionFailedException::PhotonConnectionFailedException(DisconnectCause cause)
    : serverAddress(RoomClient::Current().ServerAddress()),
      server(RoomClient::Current().Server()),
      cause(cause) {}

OperationCompletion::OperationCompletion(std::exception_ptr failure) : exception(std::move(failure)) {
    if (!exception) throw ArgumentNullException("exception");
}

void AsyncOperationBase::BeginListening() {
    PhotonNetworkExtension::Listeners->Add(this);
}

// The listeners were given a plain pointer to this operation, so it must be taken out before the
// component goes.
void AsyncOperationBase::OnRemoved() {
    PhotonNetworkExtension::Listeners->Remove(this);
}

Task<> AsyncOperationBase::End() {
    co_await WaitForCompletion();
    Finish();
}

// The completion is looked at before the first pause, so a request that was refused at once ends
// without a delay.
Routine AsyncOperationBase::WaitForCompletion() {
    while (!completion) co_yield Wait::Seconds(0.1f);
}

void AsyncOperationBase::Finish() {
    logger.Info("Done");
    Object::Destroy(Ref<Object>(&GetObject()));
    if (!completion->Succeeded()) std::rethrow_exception(completion->Exception());
}

void AsyncOperationBase::FailRefused(const char* operation) {
    Fail(PeerStateException(operation, RoomClient::Current().PeerState()));
}

void AsyncOperationBase::LogCallback(RoomCallback callback) const {
    logger.Info(ToText(callback));
}

void AsyncOperationBase::FailToJoin(RoomCallback callback, int16_t code, const std::string& text) {
    LogCallback(callback);
    Fail(JoinRoomFailedException(code, text));
}

void AsyncOperationBase::FailConnection(RoomCallback callback, DisconnectCause cause) {
    logger.Warning(ToText(callback) + " " + ToText(cause));
    Fail(PhotonConnectionFailedException(cause));
}

void AsyncOperationBase::SucceedJoined(bool isMessageQueueRunning) {
    LogCallback(RoomCallback::JoinedRoom);
    // Set within the callback, because the awaiting task may notice the completion up to 0.1 s
    // later and messages could arrive in between.
    RoomClient::Current().SetQueueRunning(isMessageQueueRunning);
    Succeed();
}

}  // namespace game
