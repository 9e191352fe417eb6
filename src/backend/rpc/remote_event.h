#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "backend/rpc/rpc_value.h"

namespace game {

class RemoteEventListener;

// The part of an event that doesn't know its parameters.
class RemoteEventBase {
public:
    RemoteEventBase(const RemoteEventBase&) = delete;
    RemoteEventBase& operator=(const RemoteEventBase&) = delete;
    virtual ~RemoteEventBase() = default;

    const RemoteEventListener& Listener() const { return *listener; }
    const char* Name() const { return name; }

protected:
    RemoteEventBase(RemoteEventListener* listener, const char* name);

private:
    friend class RemoteEventListener;
    virtual bool IsHandled() const = 0;
    virtual EventMethod Method() = 0;

    const RemoteEventListener* const listener;
    const char* const name;
};

// A family of events that the back end pushes, by its wire name. The listeners are tables of their events, in
// backend/rpc/remote. A service hands over one to the connection, with a handler for each event that concerns
// it:
//
//     auto listener = std::make_shared<FriendsRemoteEventListener>();
//     listener->OnFriendRemoved = [this](const std::string& friendId) { ... };
//     api.AddEventListener(listener);
//
// The back end's own side reads the same tables.
class RemoteEventListener : public RpcEventListener {
public:
    std::string_view ListenerName() const override { return name; }
    std::vector<EventMethod> EventMethods() override;

protected:
    explicit RemoteEventListener(const char* name) : name(name) {}

private:
    friend class RemoteEventBase;

    const char* const name;
    std::vector<RemoteEventBase*> events;
};

// One event: its wire name and its parameters in the order in which they travel.
template <class Signature>
class RemoteEvent;

template <class... Params>
class RemoteEvent<void(Params...)> : public RemoteEventBase {
public:
    using Handler = std::function<void(const Params&...)>;

    RemoteEvent(RemoteEventListener* listener, const char* name) : RemoteEventBase(listener, name) {}

    // Runs on the connection's event thread. Set it before the listener is added.
    void operator=(Handler handler) { this->handler = std::move(handler); }

    // The back end's side: the parameters as they travel.
    std::vector<BinaryValue> Encode(const Params&... params) const {
        return EncodeRpcValues<Params...>(params...);
    }

private:
    bool IsHandled() const override { return handler != nullptr; }
    EventMethod Method() override {
        const auto decode = [this](const std::vector<BinaryValue>& params) {
            return Decode(params, std::index_sequence_for<Params...>());
        };
        return {.name = Name(), .paramCount = sizeof...(Params), .decode = decode};
    }
    template <size_t... I>
    std::function<void()> Decode(const std::vector<BinaryValue>& params, std::index_sequence<I...>) {
        std::tuple<Params...> values{RpcValue<Params>::Decode(params[I])...};
        return [this, values = std::move(values)] { std::apply(handler, values); };
    }

    Handler handler;
};

}  // namespace game
