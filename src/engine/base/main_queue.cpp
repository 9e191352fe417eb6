#include "engine/base/main_queue.h"

#include "engine/base/log.h"

namespace game {

void MainQueue::Post(std::function<void()> action) {
    const Lock lock(mutex);
    if (closed) return;
    posted.push_back(std::move(action));
    ++postedCount;
}

int MainQueue::Run() {
    // An action that runs the queue itself (a blocking wait in a tool) must not disturb the outer pass.
    std::vector<std::function<void()>> batch = std::move(running);
    {
        const Lock lock(mutex);
        batch.swap(posted);
    }
    const int count = int(batch.size());
    for (auto& action : batch) {
        ++begun;
        try {
            action();
        } catch (...) {
            Log::Unhandled("MainQueue", std::current_exception());
        }
        action = nullptr;
    }
    batch.clear();
    running = std::move(batch);
    return count;
}

uint64_t MainQueue::Mark() const {
    const Lock lock(mutex);
    return postedCount;
}

void MainQueue::Close() {
    std::vector<std::function<void()>> dropped;
    const Lock lock(mutex);
    closed = true;
    dropped.swap(posted);
}

}  // namespace game
