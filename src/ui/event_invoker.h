#pragma once

#include <exception>

#include "engine/base/event.h"

namespace game {

// Raises events that tell who sends them. A listener that fails doesn't keep the others from hearing of it.
// Where nobody needs the sender, take a Signal.
class EventInvoker {
public:
    // Calls the listeners of this moment, in their order, on this thread. Failures are logged.
    template <class T>
    static void Invoke(const Event<const Ref<RefTarget>&, const T&>& event, const Ref<RefTarget>& sender,
                       const T& args) {
        for (const auto& listener : event.Listeners()) {
            try {
                listener(sender, args);
            } catch (...) {
                LogFailure(std::current_exception());
            }
        }
    }

private:
    static void LogFailure(const std::exception_ptr& failure);
};

}  // namespace game
