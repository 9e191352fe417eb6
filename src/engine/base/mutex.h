#pragma once

#include <mutex>

// A field that is used with this mutex held only, and an operation that is called so.
#define GUARDED_BY(mutex) __attribute__((guarded_by(mutex)))
#define REQUIRES(mutex) __attribute__((requires_capability(mutex)))

namespace game {

template <class T>
class __attribute__((capability("mutex"))) BasicMutex {
private:
    template <class>
    friend class Lock;
    T mutex;
};
using Mutex = BasicMutex<std::mutex>;
// Whoever holds it may take it again.
using RecursiveMutex = BasicMutex<std::recursive_mutex>;

// Holds a mutex while it lives:
//
//     mutable Mutex mutex;
//     std::map<int, Item> items GUARDED_BY(mutex);
//     ...
//     const Lock lock(mutex);
//     return items.at(id);
template <class T>
class __attribute__((scoped_lockable)) Lock {
public:
    explicit Lock(BasicMutex<T>& mutex) __attribute__((acquire_capability(mutex))) : lock(mutex.mutex) {}
    ~Lock() __attribute__((release_capability())) {}
    Lock(const Lock&) = delete;
    Lock& operator=(const Lock&) = delete;

    // For a moment in which something else is called.
    void Release() __attribute__((release_capability())) { lock.unlock(); }
    void Take() __attribute__((acquire_capability())) { lock.lock(); }

private:
    std::unique_lock<T> lock;
};

}  // namespace game
