#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "backend/rpc/rpc_client.h"
#include "engine/base/mutex.h"

namespace game {

// An event as the back end pushed it.
struct ServerEvent {
    std::string listenerName;
    std::string eventName;
    std::vector<BinaryValue> params;
};

// The events of one connection and those who listen to them. Any thread.
class RpcEvents {
public:
    void Add(ServerEvent event);

    // Throws when two methods of the listener handle the same event.
    void AddListener(const std::shared_ptr<RpcEventListener>& listener);
    void RemoveListener(const std::shared_ptr<RpcEventListener>& listener);

    // Whether events are delivered; if not, they wait, in order, without limit.
    void SetProcessing(bool on);

    // Delivers the events, oldest first, on this thread until Stop; those that are left then are dropped.
    // Nothing that goes wrong with one event or listener keeps the others from theirs.
    void Run();
    void Stop();

private:
    struct Registration {
        std::shared_ptr<RpcEventListener> listener;
        std::string listenerName;
        std::vector<EventMethod> methods;
    };
    void Deliver(const ServerEvent& event);
    static void Execute(const EventMethod& method, const ServerEvent& event);

    Mutex mutex;
    Condition changed;
    std::deque<ServerEvent> waiting GUARDED_BY(mutex);
    std::vector<std::shared_ptr<const Registration>> registrations GUARDED_BY(mutex);
    bool processing GUARDED_BY(mutex) = true;
    bool stopped GUARDED_BY(mutex) = false;
};

}  // namespace game
