#include "engine/base/client.h"

#include <condition_variable>
#include <deque>
#include <thread>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/base/main_queue.h"
#include "engine/base/task.h"

namespace game {

namespace {

constexpr int maxValues = 4096;
thread_local Client* currentClient = nullptr;

}  // namespace

// Threads that wait for work. One is added whenever none is idle, so work that blocks never delays other
// work.
struct Client::Workers {
    std::mutex mutex;
    // For those that wait for work, and for whoever waits for them all.
    std::condition_variable changed;
    std::condition_variable finished;
    std::deque<std::function<void()>> work;
    std::vector<std::thread> threads;
    int idle = 0;
    int busy = 0;
    bool ending = false;

    void Run(Client* client) {
        Scope scope(client);
        std::unique_lock lock(mutex);
        for (;;) {
            ++idle;
            changed.wait(lock, [this] { return ending || !work.empty(); });
            --idle;
            if (work.empty()) return;
            std::function<void()> next = std::move(work.front());
            work.pop_front();
            ++busy;
            lock.unlock();
            try {
                next();
            } catch (...) {
                Log::Unhandled("Worker", std::current_exception());
            }
            next = nullptr;
            lock.lock();
            if (--busy == 0) finished.notify_all();
        }
    }

    void End() {
        std::unique_lock lock(mutex);
        ending = true;
        changed.notify_all();
        // What still runs may start more.
        while (!threads.empty()) {
            std::thread last = std::move(threads.back());
            threads.pop_back();
            lock.unlock();
            last.join();
            lock.lock();
        }
    }
};

Client::Client()
    : queue(std::make_shared<MainQueue>()),
      workers(std::make_unique<Workers>()),
      slots(std::make_unique<std::atomic<void*>[]>(maxValues)) {}

Client::~Client() {
    Scope scope(this);
    while (!endActions.empty()) {
        const std::function<void()> action = std::move(endActions.back());
        endActions.pop_back();
        action();
    }
    workers->End();
    queue->Close();
    while (frames) frames->handle.destroy();
    DestroyValues();
}

Client& Client::Current() {
    if (!currentClient) throw InvalidOperationException("No client is current on this thread");
    return *currentClient;
}

Client* Client::CurrentOrNull() {
    return currentClient;
}

Client::Scope::Scope(Client* client) : previous(currentClient) {
    currentClient = client;
}

Client::Scope::~Scope() {
    currentClient = previous;
}

void Client::RunWorker(std::function<void()> work) {
    std::lock_guard lock(workers->mutex);
    workers->work.push_back(std::move(work));
    if (int(workers->work.size()) > workers->idle) {
        workers->threads.emplace_back([this] { workers->Run(this); });
    }
    workers->changed.notify_one();
}

void Client::WaitForWorkers() {
    std::unique_lock lock(workers->mutex);
    workers->finished.wait(lock, [this] { return workers->work.empty() && workers->busy == 0; });
}

void Client::DestroyValues() {
    // A destructor may make another value; that one goes as well.
    while (!values.empty()) {
        const Value last = values.back();
        values.pop_back();
        last.destroy(last.object);
        last.slot->store(nullptr);
    }
}

void* ClientLocalBase::Get(void* (*create)(), void (*destroy)(void*)) const {
    Client& client = Client::Current();
    int at = index.load(std::memory_order_acquire);
    if (at == 0) {
        // The order in which variables get their places doesn't matter, only that each gets one.
        static std::atomic<int> last{0};
        const int fresh = ++last;
        if (fresh >= maxValues) throw InvalidOperationException("Too many client variables");
        if (index.compare_exchange_strong(at, fresh)) at = fresh;
    }
    std::atomic<void*>* slot = &client.slots[at];
    if (void* object = slot->load(std::memory_order_acquire)) return object;
    std::lock_guard lock(client.valuesMutex);
    if (void* object = slot->load(std::memory_order_acquire)) return object;
    void* object = create();
    client.values.push_back({object, destroy, slot});
    slot->store(object, std::memory_order_release);
    return object;
}

}  // namespace game
