#pragma once

#include <functional>
#include <vector>

#include "core/log/tagged_logger.h"
#include "engine/base/error.h"

namespace game {

// An event whose listeners can't get in each other's way: what one throws is logged, and the next is called.
// Listeners stay as long as the signal.
template <class T>
class Signal {
public:
    using Listener = std::function<void(const T&)>;

    // Adds a listener. The same one may be added twice, and is then called twice.
    void AddListener(Listener listener) {
        if (!listener) throw ArgumentNullException("listener");
        listeners.push_back(std::move(listener));
    }

    // Calls the listeners in the order of adding. One that is added meanwhile is called as well.
    void Invoke(const T& value) {
        for (size_t i = 0; i < listeners.size(); ++i) {
            // The list may move while the listener runs.
            const Listener listener = listeners[i];
            try {
                listener(value);
            } catch (...) {
                log.Error(std::current_exception());
            }
        }
    }

private:
    static inline const TaggedLogger log = TaggedLogger::Create("Signal");
    std::vector<Listener> listeners;
};

}  // namespace game
