#pragma once

#include <deque>
#include <exception>
#include <utility>

#include "engine/base/mutex.h"

namespace game {

// Failures of any thread on their way to the main thread, which takes one in each frame.
class FailureQueue {
public:
    void Add(std::exception_ptr failure) {
        const Lock lock(mutex);
        failures.push_back(std::move(failure));
    }
    // The oldest one that hasn't been taken, or none.
    std::exception_ptr Take() {
        const Lock lock(mutex);
        if (failures.empty()) return nullptr;
        std::exception_ptr oldest = std::move(failures.front());
        failures.pop_front();
        return oldest;
    }

private:
    Mutex mutex;
    std::deque<std::exception_ptr> failures GUARDED_BY(mutex);
};

}  // namespace game
