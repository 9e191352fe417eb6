#pragma once

#include <exception>
#include <vector>

#include "engine/base/event.h"

namespace game {

// Raises events that tell who sends them. A listener that fails doesn't keep the others from hearing of it.
class EventInvoker {
public:
    template <class T>
    using Listeners = std::vector<Action<const Ref<RefTarget>&, const T&>>;

    // Calls those that are listeners now, in their order, on this thread. Failures are logged.
    template <class T>
    static void Invoke(const Listeners<T>& listeners, const Ref<RefTarget>& sender, const T& args) {
        for (const auto& listener : Listeners<T>(listeners)) {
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
