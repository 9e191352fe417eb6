#pragma once

#include <chrono>
#include <condition_variable>
#include <mutex>

// A field that is used with this mutex held only, and an operation that is called so.
#define GUARDED_BY(mutex) __attribute__((guarded_by(mutex)))
#define REQUIRES(mutex) __attribute__((requires_capability(mutex)))

namespace game {

// A mutex whose use the compiler checks (thread-safety analysis, -Wthread-safety). Only a Lock can take it.
template <class T>
class __attribute__((capability("mutex"))) BasicMutex {
private:
    template <class>
    friend class Lock;
    T mutex;
};
using Mutex = BasicMutex<std::mutex>;
// A thread that holds it may take it again.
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
    // For a mutex that nobody holds for long: asks so often before it falls asleep, since to be woken costs
    // much more.
    Lock(BasicMutex<T>& mutex, int tries) __attribute__((acquire_capability(mutex)))
        : lock(mutex.mutex, std::try_to_lock) {
        while (!lock && tries-- > 0) (void)lock.try_lock();
        if (!lock) lock.lock();
    }
    ~Lock() __attribute__((release_capability())) {}
    Lock(const Lock&) = delete;
    Lock& operator=(const Lock&) = delete;

    // Gives the mutex back for a moment in which something else is called, until Take.
    void Release() __attribute__((release_capability())) { lock.unlock(); }
    void Take() __attribute__((acquire_capability())) { lock.lock(); }

private:
    friend class Condition;
    std::unique_lock<T> lock;
};

// A condition variable: threads wait in it for a change of what a mutex guards.
//
//     Lock lock(mutex);                                const Lock lock(mutex);
//     while (queue.empty()) changed.Wait(lock);        queue.push_back(item);
//     Handle(queue.front());                           changed.WakeOne();
class Condition {
public:
    using Time = std::chrono::steady_clock::time_point;

    // The mutex is free meanwhile. It may return for no reason.
    void Wait(Lock<std::mutex>& lock) { condition.wait(lock.lock); }
    // Waits like Wait, until that time at the latest.
    void WaitUntil(Lock<std::mutex>& lock, Time time) { condition.wait_until(lock.lock, time); }
    void WakeOne() { condition.notify_one(); }
    void WakeAll() { condition.notify_all(); }

private:
    std::condition_variable condition;
};

}  // namespace game
