#include "backend/rpc/remote_event.h"

namespace game {

RemoteEventBase::RemoteEventBase(RemoteEventListener* listener, const char* name)
    : listener(listener), name(name) {
    listener->events.push_back(this);
}

std::vector<EventMethod> RemoteEventListener::EventMethods() {
    std::vector<EventMethod> methods;
    for (RemoteEventBase* event : events) {
        if (event->IsHandled()) methods.push_back(event->Method());
    }
    return methods;
}

}  // namespace game
