#pragma once

#include <utility>

#include "engine/base/mutex.h"

namespace game {

// A thread-safe field that one thread replaces while others read it, as a whole. Reading gives a copy: keep
// what is big behind a std::shared_ptr to const. Numbers and enumerations are plain std::atomic.
//
//     Guarded<std::string> Name;
//     player->Name = name;                       // a worker
//     label->SetText(player->Name);              // the main thread
template <class T>
class Guarded {
public:
    Guarded() = default;
    Guarded(T value) : value(std::move(value)) {}
    Guarded(const Guarded& other) : value(other.Get()) {}

    // What it held is destroyed after the lock is released.
    Guarded& operator=(T next) {
        const Lock lock(mutex);
        std::swap(value, next);
        return *this;
    }
    Guarded& operator=(const Guarded& other) { return *this = other.Get(); }

    T Get() const {
        const Lock lock(mutex);
        return value;
    }
    operator T() const { return Get(); }
    bool operator==(const T& other) const { return Get() == other; }

private:
    mutable Mutex mutex;
    T value GUARDED_BY(mutex){};
};

}  // namespace game
