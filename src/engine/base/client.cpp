/*
 * Ties each thread to the client it works for through a thread-local pointer, which Scope sets and
 * puts back. ClientLocalBase::Get goes through that pointer to the client's slot array: a
 * variable's index, shared by the whole process, picks the slot, and the object is made there on
 * first use. Workers run under the same pointer, so their work sees the values of the client that
 * started them. The destructor ends the workers before it closes the queue and destroys the
 * values.
 */
#include "engine/base/client.h"

#include <deque>
#include <thread>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/base/main_queue.h"
#include "engine/base/task.h"

namespace game {

namespace {

// Index 0 means that a variable has no place yet, so 1 to 4095 can be used; the draw that reaches
// 4096 throws.
constexpr int maxValues = 4096;
thread_local Client* currentClient = nullptr;

}  // namespace

// Threads that wait for work. One is added whenever none is idle, so work that blocks never delays other
// work.
struct Client::Workers {
    Mutex mutex;
    // For those that wait for work, and for whoever waits for them all.
    Condition changed;
    Condition finished;
    std::deque<std::function<void()>> work GUARDED_BY(mutex);
    std::vector<std::thread> threads GUARDED_BY(mutex);
    int idle GUARDED_BY(mutex) = 0;
    int busy GUARDED_BY(mutex) = 0;
    bool ending GUARDED_BY(mutex) = false;

    void Run(Client* client) {
        Scope scope(client);
        Lock lock(mutex);
        for (;;) {
            ++idle;
            while (!ending && work.empty()) changed.Wait(lock);
            --idle;
            // Tests the work and not the ending flag, so what is still queued at the end runs
            // before the threads leave.
            if (work.empty()) return;
            std::function<void()> next = std::move(work.front());
            work.pop_front();
            // Counted before the lock is given back; otherwise WaitForWorkers could see an empty
            // queue and nobody busy while this item is about to run.
            ++busy;
            lock.Release();
            try {
                next();
            } catch (...) {
                Log::Unhandled("Worker", std::current_exception());
            }
            // Destroys the captures without the lock, as their destructors may call RunWorker, and
            // before busy drops, so that they are gone when WaitForWorkers returns.
            next = nullptr;
            lock.Take();
            if (--busy == 0) finished.WakeAll();
        }
    }

    void End() {
        Lock lock(mutex);
        ending = true;
        changed.WakeAll();
        // What still runs may start more.
        while (!threads.empty()) {
            std::thread last = std::move(threads.back());
            threads.pop_back();
            // The thread needs the mutex to finish, so joining it with the lock held would
            // deadlock.
            lock.Release();
            last.join();
            lock.Take();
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
        // Removed before it runs, so an action may call AtEnd again; the new one runs next.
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
    const Lock lock(workers->mutex);
    workers->work.push_back(std::move(work));
    // A woken worker counts as idle until it has the mutex again, so the length of the queue
    // decides: two items and one idle worker start a second thread.
    if (int(workers->work.size()) > workers->idle) {
        workers->threads.emplace_back([this] { workers->Run(this); });
    }
    workers->changed.WakeOne();
}

void Client::WaitForWorkers() {
    Lock lock(workers->mutex);
    while (!workers->work.empty() || workers->busy > 0) workers->finished.Wait(lock);
}

void Client::DestroyValues() {
    // A destructor may make another value; that one goes as well.
    while (const std::optional<Value> last = TakeLastValue()) {
        last->destroy(last->object);
        last->slot->store(nullptr);
    }
}

std::optional<Client::Value> Client::TakeLastValue() {
    const Lock lock(valuesMutex);
    if (values.empty()) return std::nullopt;
    const Value last = values.back();
    values.pop_back();
    return last;
}

void* ClientLocalBase::Get(void* (*create)(), void (*destroy)(void*)) const {
    Client& client = Client::Current();
    int at = index.load(std::memory_order_acquire);
    if (at == 0) {
        // The order in which variables get their places doesn't matter, only that each gets one.
        static std::atomic<int> last{0};
        const int fresh = ++last;
        if (fresh >= maxValues) throw InvalidOperationException("Too many client variables");
        // Two threads may draw numbers for the same variable, say 5 and 6. If 5 is stored first,
        // the exchange fails for the other, loads 5 into at, and 6 stays unused.
        if (index.compare_exchange_strong(at, fresh)) at = fresh;
    }
    std::atomic<void*>* slot = &client.slots[at];
    if (void* object = slot->load(std::memory_order_acquire)) return object;
    // Recursive, because create may use another ClientLocal of the same client. The slot is read
    // again since another thread may have filled it meanwhile.
    const Lock lock(client.valuesMutex);
    if (void* object = slot->load(std::memory_order_acquire)) return object;
    void* object = create();
    // Listed after create returns, so values that the constructor used stand earlier in the list
    // and are destroyed later.
    client.values.push_back({object, destroy, slot});
    slot->store(object, std::memory_order_release);
    return object;
}

}  // namespace game
