#pragma once

#include <functional>
#include <memory>
#include <typeinfo>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/mutex.h"

namespace game {

// The half of OrvexEvent that doesn't know the arguments.
class OrvexEventBase {
protected:
    static void Post(std::function<void()> raise);
    static void LogAlreadyAdded(const std::type_info& listener);
    static void LogFailure(const std::type_info& listener);
};

// An event of the back-end client. It may be raised on any thread; its listeners run on the main thread, in
// the order added, before anything that is posted later: whoever awaits the work that raised it goes on after
// them.
//
//     OrvexEvent<const AvatarLoadedEventArgs&> AvatarsLoadedEvent;
//     service->AvatarsLoadedEvent.AddListener(this, &AvatarImage::OnAvatarsLoaded);
template <class... Args>
class OrvexEvent : OrvexEventBase {
public:
    using Listener = Action<Args...>;

    // Adds a listener. One that is there already is not added again, which is logged.
    void AddListener(Listener listener) {
        const Lock lock(listeners->mutex);
        if (std::find(listeners->all.begin(), listeners->all.end(), listener) != listeners->all.end()) {
            return LogAlreadyAdded(typeid(Listener));
        }
        listeners->all.push_back(std::move(listener));
    }
    template <class T, class Base>
    void AddListener(T* target, void (Base::*method)(Args...)) {
        AddListener(Listener(target, method));
    }

    // Removes a listener. One that isn't there is no error.
    void RemoveListener(const Listener& listener) {
        const Lock lock(listeners->mutex);
        const auto found = std::find(listeners->all.begin(), listeners->all.end(), listener);
        if (found != listeners->all.end()) listeners->all.erase(found);
    }
    template <class T, class Base>
    void RemoveListener(T* target, void (Base::*method)(Args...)) {
        RemoveListener(Listener(target, method));
    }

    // Calls those that are listeners when their turn on the main thread comes, with copies of the arguments.
    // A failure of one is logged and the next one runs. OrvexException when there is no player API.
    void Invoke(Args... args) const {
        Post([listeners = listeners, ... args = std::decay_t<Args>(args)] {
            for (const Listener& listener : listeners->Copy()) {
                try {
                    listener(args...);
                } catch (...) {
                    LogFailure(typeid(Listener));
                }
            }
        });
    }

private:
    // Outlives the event for as long as a raise is on its way.
    struct Listeners {
        Mutex mutex;
        std::vector<Listener> all GUARDED_BY(mutex);
        std::vector<Listener> Copy() {
            const Lock lock(mutex);
            return all;
        }
    };
    std::shared_ptr<Listeners> listeners = std::make_shared<Listeners>();
};

}  // namespace game
