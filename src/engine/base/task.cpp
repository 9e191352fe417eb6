/*
 * Keeps the outcome of a task under one mutex and brings it to those who wait. Whoever ends the
 * task first stores the outcome, wakes blocked threads and posts the continuations, each to the
 * queue of the client that was current when it was registered; one that is registered after the
 * end is posted at once. A coroutine's frame stands in a linked list of its client from
 * construction to destruction.
 */
#include "engine/base/task.h"

#include "engine/base/log.h"
#include "engine/base/main_queue.h"
#include "engine/base/type_name.h"

namespace game {

TaskState::~TaskState() {
    if (!failure || observed) return;
    try {
        std::rethrow_exception(failure);
    } catch (const CanceledException&) {
        // Nobody waits for what was called off.
    } catch (...) {
        Log::Unhandled(owner ? ShortTypeName(*owner) : "Task", failure);
    }
}

bool TaskState::IsCompleted() const {
    const Lock lock(mutex);
    return completed;
}

std::exception_ptr TaskState::Failure() {
    const Lock lock(mutex);
    observed = true;
    return failure;
}

void TaskState::Wait() {
    Lock lock(mutex);
    while (!completed) ended.Wait(lock);
}

bool TaskState::WaitFor(int milliseconds) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(milliseconds);
    Lock lock(mutex);
    while (!completed && std::chrono::steady_clock::now() < end) ended.WaitUntil(lock, end);
    return completed;
}

void TaskState::Rethrow() {
    if (std::exception_ptr kept = Failure()) std::rethrow_exception(kept);
}

void TaskState::FollowPosts() {
    const uint64_t now = Client::Current().Queue().Mark();
    const Lock lock(mutex);
    if (!completed) mark = now;
}

bool TaskState::IsReady() const {
    const Lock lock(mutex);
    // With a mark other than 0, a coroutine may go on without suspending only when the queue has
    // got as far as the mark.
    return completed && (mark == 0 || Client::Current().Queue().HasReached(mark));
}

void TaskState::OnCompleted(std::function<void()> action) {
    Continuation continuation{Client::Current().SharedQueue(), std::move(action)};
    {
        const Lock lock(mutex);
        // Whoever waits will look at the failure, unless they end with their client before that.
        observed = true;
        if (!completed) {
            // The first continuation has a place of its own, so a single waiter needs no storage
            // in the vector.
            if (!first) {
                first = std::move(continuation);
            } else {
                more.push_back(std::move(continuation));
            }
            return;
        }
    }
    continuation.queue->Post(std::move(continuation.action));
}

bool TaskState::Complete(const std::function<void()>& store) {
    return Finish(nullptr, &store);
}

bool TaskState::Fail(std::exception_ptr why) {
    return Finish(std::move(why), nullptr);
}

bool TaskState::Finish(std::exception_ptr why, const std::function<void()>* store) {
    std::optional<Continuation> next;
    std::vector<Continuation> others;
    {
        const Lock lock(mutex);
        if (completed) return false;
        // The result is stored under the same lock and before completed is set, so whoever sees
        // the end also sees the result.
        if (store) (*store)();
        failure = std::move(why);
        completed = true;
        next.swap(first);
        others.swap(more);
        ended.WakeAll();
    }
    // Posted after the lock is gone, from lists that the state has already handed over.
    if (next) next->queue->Post(std::move(next->action));
    for (Continuation& other : others) other.queue->Post(std::move(other.action));
    return true;
}

TaskFrame::TaskFrame(std::coroutine_handle<> handle) : handle(handle), client(&Client::Current()) {
    const Lock lock(client->framesMutex);
    next = client->frames;
    if (next) next->previous = this;
    client->frames = this;
}

TaskFrame::~TaskFrame() {
    const Lock lock(client->framesMutex);
    // Without a previous frame this one is the head, and the client's own pointer has to move on.
    if (next) next->previous = previous;
    (previous ? previous->next : client->frames) = next;
}

}  // namespace game
