#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/mutex.h"

namespace game {

class MainQueue;

// One running game. Several of them can live in one process: whatever would be a process-wide variable is
// kept in the client it belongs to (ClientLocal<T>) and found through the client that is current on the
// thread.
//
// A client has one main thread, the one that steps it. Threads and worker tasks started while a client is
// current carry it along.
class Client {
public:
    Client();
    // Runs the AtEnd actions, waits for the workers, destroys suspended tasks, then every ClientLocal value.
    // All of them last made first.
    ~Client();
    Client(const Client&) = delete;
    Client& operator=(const Client&) = delete;

    // The client of this thread; InvalidOperationException when there is none.
    static Client& Current();
    static Client* CurrentOrNull();

    // Makes a client current on this thread for as long as the scope lives. Scopes nest.
    class Scope {
    public:
        explicit Scope(Client& client) : Scope(&client) {}
        explicit Scope(Client* client);
        ~Scope();
        Scope(const Scope&) = delete;
        Scope& operator=(const Scope&) = delete;

    private:
        Client* previous;
    };

    // Work for the main thread, first in, first out. From any thread; never waits.
    MainQueue& Queue() { return *queue; }
    const std::shared_ptr<MainQueue>& SharedQueue() { return queue; }

    // Something that must happen while all of the client is still there: scenes unload, connections close.
    void AtEnd(std::function<void()> action) { endActions.push_back(std::move(action)); }

    // Runs work on the client's thread pool, at once: the pool grows, so that work may block for minutes.
    // What escapes is logged.
    void RunWorker(std::function<void()> work);
    // Returns when no worker runs any more.
    void WaitForWorkers();

private:
    friend class ClientLocalBase;
    friend class TaskFrame;

    struct Value {
        void* object;
        void (*destroy)(void*);
        std::atomic<void*>* slot;
    };
    struct Workers;

    void DestroyValues();
    std::optional<Value> TakeLastValue();

    std::vector<std::function<void()>> endActions;
    std::shared_ptr<MainQueue> queue;
    std::unique_ptr<Workers> workers;
    RecursiveMutex valuesMutex;
    std::vector<Value> values GUARDED_BY(valuesMutex);
    std::unique_ptr<std::atomic<void*>[]> slots;
    Mutex framesMutex;
    class TaskFrame* frames GUARDED_BY(framesMutex) = nullptr;
};

// The shared half of ClientLocal<T>.
class ClientLocalBase {
protected:
    constexpr ClientLocalBase() = default;
    void* Get(void* (*create)(), void (*destroy)(void*)) const;

private:
    mutable std::atomic<int> index{0};
};

// A variable with static storage of which each client has its own, made by T's default constructor on first
// use:
//
//     static inline ClientLocal<Event<>> ConnectedEvent;
//     ConnectedEvent->Add(...);
//
// Reading it takes a few nanoseconds and no lock. Making it is safe from any thread; T guards itself after
// that.
template <class T>
class ClientLocal : ClientLocalBase {
public:
    constexpr ClientLocal() = default;
    T& operator*() const {
        return *static_cast<T*>(
            Get([]() -> void* { return new T(); }, [](void* value) { delete static_cast<T*>(value); }));
    }
    T* operator->() const { return &**this; }
};

}  // namespace game
