#pragma once

#include <exception>
#include <optional>
#include <string>

#include "core/log/tagged_logger.h"
#include "core/rooms/photon_network_extension.h"
#include "engine/base/task.h"
#include "engine/objects/component.h"

namespace game {

// How an operation ended.
class OperationCompletion {
public:
    // Makes a success.
    OperationCompletion() = default;
    // Makes a failure. ArgumentNullException "exception" for none.
    explicit OperationCompletion(std::exception_ptr exception);

    bool Succeeded() const { return exception == nullptr; }
    const std::exception_ptr& Exception() const { return exception; }

private:
    std::exception_ptr exception;
};

// The part of AsyncOperation that is the same for all operations.
class AsyncOperationBase : public Component, public RoomListener {
public:
    void OnRemoved() override { PhotonNetworkExtension::Listeners->Remove(this); }

protected:
    explicit AsyncOperationBase(TaggedLogger logger) : logger(std::move(logger)) {}

    // The rest of an operation once its request was sent, or has failed already: waits for the completion.
    Task<> End();
    // Ends once there is a completion. It looks every 0.1 s, and the last one that came until then counts.
    Routine WaitForCompletion();
    // Throws the failure, if the operation has failed. Its object is gone with the next frame.
    void Finish();

    template <class E>
    void Fail(E failure) {
        completion = OperationCompletion(std::make_exception_ptr(std::move(failure)));
    }
    // Fails because the room client has refused the request.
    void FailRefused(const char* operation);

    // What most callbacks do: each tells the log which one it is, and ends the operation.
    void Succeed(RoomCallback callback);
    // In the room; from here on its messages flow, or wait.
    void SucceedJoined(bool isMessageQueueRunning);
    void FailToJoin(RoomCallback callback, int16_t code, const std::string& text);
    void FailConnection(DisconnectCause cause);

    const TaggedLogger logger;
    // How the operation ended; none while it is under way.
    std::optional<OperationCompletion> completion;
};

// A request to the room service as a task. It lives on an object of its own and hears every callback,
// whichever request has caused it; the room client always ends a request with one of those that the operation
// listens for. The operations themselves are in photon_async.cpp.
template <class T>
class AsyncOperation : public AsyncOperationBase {
public:
    static Ref<T> Create() {
        const Ref<T> operation = Object::MakeWith<T>(ShortTypeName<T>());
        operation->GetObject().SurviveSceneLoads();
        PhotonNetworkExtension::Listeners->Add(operation.Get());
        return operation;
    }

protected:
    AsyncOperation() : AsyncOperationBase(TaggedLogger::Create<T>()) {}
};

}  // namespace game
