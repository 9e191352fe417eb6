#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/task.h"

namespace game {

// One argument, result or event parameter in the form in which it travels. Null, or the bytes of one message
// (`one`), or those of each element of an array of messages or enumerations (`array`).
struct BinaryValue {
    bool isNull = false;
    std::vector<std::string> array = {};
    std::string one = {};

    static BinaryValue Null() { return {.isNull = true}; }
};

// One event that a listener handles.
struct EventMethod {
    // The event's name on the wire.
    std::string name;
    int paramCount = 0;
    // Decodes the parameters (always paramCount of them) and returns the call that hands them to the
    // listener. Throws when they can't be decoded.
    std::function<std::function<void()>(const std::vector<BinaryValue>& params)> decode;
};

// Handles the events that the back end pushes under one listener name. Its methods run on the connection's
// event thread, one at a time; they may make remote calls, but must neither connect nor disconnect.
class RpcEventListener {
public:
    virtual ~RpcEventListener() = default;
    // The listener's name on the wire.
    virtual std::string_view ListenerName() const = 0;
    // Asked once, each time the listener is registered.
    virtual std::vector<EventMethod> EventMethods() = 0;
};

// The client's side of remote procedure calls: what remote services need of the connection to the back end.
class RpcClient {
public:
    virtual ~RpcClient() = default;

    // Calls a method of a remote service, both by their wire names, and blocks until the answer is there: its
    // value, null when it carries none. Throws the RpcException that the server reports,
    // ConnectionFailedException when the connection isn't up or ends meanwhile, RequestTimeoutException, or
    // CanceledException. From any thread but the main one, any number at once.
    virtual BinaryValue Call(std::string_view service, std::string_view method,
                             std::vector<BinaryValue> params, const CancellationToken& token = {}) = 0;

    // Every connect starts without listeners. Adding one that is there already changes nothing; removing one
    // that isn't does nothing. A removed listener may still be running its last event.
    virtual void AddEventListener(const std::shared_ptr<RpcEventListener>& listener) = 0;
    virtual void RemoveEventListener(const std::shared_ptr<RpcEventListener>& listener) = 0;
};

}  // namespace game
