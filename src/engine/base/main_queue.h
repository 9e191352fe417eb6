#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/base/mutex.h"

namespace game {

// Actions for the main thread of one client: posted events and the continuations of tasks, in posting order.
class MainQueue {
public:
    // Adds an action, from any thread. Dropped when the client has ended. Callables of up to two pointers
    // take no memory.
    void Post(std::function<void()> action);

    // Main thread only: runs what was posted before this call, in order; what these post runs the next time.
    // A failure is logged and the queue goes on. Returns how many ran.
    int Run();

    // A mark behind all that was posted so far, and (main thread only) whether the queue has come to it.
    uint64_t Mark() const;
    bool HasReached(uint64_t mark) const { return begun >= mark; }
    // Drops everything, and whatever is posted from now on.
    void Close();

private:
    mutable Mutex mutex;
    std::vector<std::function<void()>> posted GUARDED_BY(mutex);
    bool closed GUARDED_BY(mutex) = false;
    uint64_t postedCount GUARDED_BY(mutex) = 0;
    // The main thread's own.
    std::vector<std::function<void()>> running;
    uint64_t begun = 0;
};

}  // namespace game
