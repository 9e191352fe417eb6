#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/mutex.h"
#include "engine/base/ref.h"

namespace game {

// The part of a task's state that doesn't know the result's type.
class TaskState {
public:
    TaskState() = default;
    TaskState(const TaskState&) = delete;
    TaskState& operator=(const TaskState&) = delete;
    // Logs a failure that nobody has looked at.
    ~TaskState();

    bool IsCompleted() const;
    // What has failed; none unless something has. Looking at it counts as handling it.
    std::exception_ptr Failure();
    void Wait();
    bool WaitFor(int milliseconds);
    // The worker is about to end the task: whoever awaits it goes on after what the worker has posted.
    void FollowPosts();
    // Whether it has ended and nothing has to run first.
    bool IsReady() const;
    // Posted to the current client's main thread once the task has ended.
    void OnCompleted(std::function<void()> continuation);

    // Whose operation it is, for the log.
    void SetOwner(const std::type_info& type) { owner = &type; }

    // The first outcome stays; a later one is refused with false.
    bool Complete(const std::function<void()>& store);
    bool Fail(std::exception_ptr failure);
    void Rethrow();

private:
    struct Continuation {
        std::shared_ptr<class MainQueue> queue;
        std::function<void()> action;
    };
    bool Finish(std::exception_ptr failure, const std::function<void()>* store);

    const std::type_info* owner = nullptr;
    mutable Mutex mutex;
    Condition ended;
    bool completed GUARDED_BY(mutex) = false;
    bool observed GUARDED_BY(mutex) = false;
    uint64_t mark GUARDED_BY(mutex) = 0;
    std::exception_ptr failure GUARDED_BY(mutex);
    std::optional<Continuation> first GUARDED_BY(mutex);
    std::vector<Continuation> more GUARDED_BY(mutex);
};

// Registers a suspended coroutine with its client, which destroys it at its own end.
class TaskFrame {
public:
    TaskFrame(const TaskFrame&) = delete;
    TaskFrame& operator=(const TaskFrame&) = delete;

protected:
    explicit TaskFrame(std::coroutine_handle<> handle);
    ~TaskFrame();

private:
    friend class Client;
    std::coroutine_handle<> handle;
    Client* client;
    TaskFrame* next = nullptr;
    TaskFrame* previous = nullptr;
};

template <class T>
struct TaskResult : TaskState {
    std::optional<T> value;
};
template <>
struct TaskResult<void> : TaskState {};

// A task (a future, or an asynchronous coroutine): work that ends later, with a result or a failure. Copies
// share it.
//
// A function that returns a Task may co_await others. It runs at once up to its first unfinished wait, and
// goes on on the main thread of its client; awaiting a finished task costs nothing. An operation of a
// component keeps that component's memory until it has ended, but not its presence: test what you use after
// each wait.
//
//     Task<> ProfileView::Refresh() {
//         Ref<Player> player = co_await service->GetPlayer(id);
//         if (IsMissing()) co_return;
//         ...
//
// A lambda that is a coroutine must not capture: what it captured is gone after the first wait. Pass
// arguments. A failure that nobody awaits is logged as unhandled.
template <class T = void>
class Task {
public:
    class promise_type;

    // No task; awaited, it never ends.
    Task() = default;

    // Runs blocking work on a worker thread, at once.
    template <class F>
        requires std::invocable<F>
    static Task Run(F work);

    static Task Failed(std::exception_ptr failure) {
        Task task(std::make_shared<TaskResult<T>>());
        task.state->Fail(std::move(failure));
        return task;
    }

    explicit operator bool() const { return state != nullptr; }
    bool IsCompleted() const { return state && state->IsCompleted(); }
    bool IsFaulted() const { return IsCompleted() && state->Failure() != nullptr; }
    std::exception_ptr Failure() const { return IsCompleted() ? state->Failure() : nullptr; }

    // Blocks until it has ended. On the main thread only for work that doesn't need the main thread itself.
    void Wait() const { state->Wait(); }
    // Blocks no longer than that; whether it has ended.
    bool WaitFor(int milliseconds) const { return state->WaitFor(milliseconds); }
    // Waits, then gives the result or throws the failure.
    T Result() const {
        state->Wait();
        state->Rethrow();
        if constexpr (!std::is_void_v<T>) return *state->value;
    }
    // Runs on the main thread once it has ended, in any case.
    void OnCompleted(std::function<void()> continuation) const {
        state->OnCompleted(std::move(continuation));
    }

    auto operator co_await() const {
        struct Awaiter {
            std::shared_ptr<TaskResult<T>> state;
            bool await_ready() const { return state->IsReady(); }
            void await_suspend(std::coroutine_handle<> waiter) const { state->OnCompleted(waiter); }
            T await_resume() const {
                state->Rethrow();
                if constexpr (!std::is_void_v<T>) return *state->value;
            }
        };
        return Awaiter{state};
    }

private:
    template <class U>
    friend class TaskSource;
    explicit Task(std::shared_ptr<TaskResult<T>> state) : state(std::move(state)) {}

    std::shared_ptr<TaskResult<T>> state;
};

// The promise behind a task: whoever has it ends the task, from any thread.
template <class T = void>
class TaskSource {
public:
    game::Task<T> GetTask() const { return game::Task<T>(state); }

    // SetResult, SetFailure and SetCanceled give false, and change nothing, when the task has already ended.
    bool SetResult() const
        requires std::is_void_v<T>
    {
        return state->Complete([] {});
    }
    template <class U = T>
        requires(!std::is_void_v<T>)
    bool SetResult(U&& value) const {
        return state->Complete([&] { state->value.emplace(std::forward<U>(value)); });
    }
    bool SetFailure(std::exception_ptr failure) const { return state->Fail(std::move(failure)); }
    void FollowPosts() const { state->FollowPosts(); }
    void SetOwner(const std::type_info& type) const { state->SetOwner(type); }
    template <class E>
        requires std::derived_from<E, std::exception>
    bool SetFailure(E failure) const {
        return state->Fail(std::make_exception_ptr(std::move(failure)));
    }
    bool SetCanceled() const { return SetFailure(CanceledException()); }

private:
    std::shared_ptr<TaskResult<T>> state = std::make_shared<TaskResult<T>>();
};

// The halves of a coroutine's promise that return nothing and something.
template <class T>
struct TaskReturn {
    TaskSource<T> source;
    template <class U = T>
    void return_value(U&& value) {
        source.SetResult(T(std::forward<U>(value)));
    }
};
template <>
struct TaskReturn<void> {
    TaskSource<void> source;
    void return_void() { source.SetResult(); }
};

template <class T>
class Task<T>::promise_type : public TaskReturn<T>, public TaskFrame {
public:
    promise_type() : TaskFrame(std::coroutine_handle<promise_type>::from_promise(*this)) {}
    // An operation of a component, object or asset: its memory stays until the task has ended.
    template <std::derived_from<RefTarget> Self, class... Args>
    explicit promise_type(Self& self, Args&&...) : promise_type() {
        owner = RefPin(self.RefTarget::Life());
        this->source.SetOwner(typeid(self));
    }

    Task get_return_object() { return this->source.GetTask(); }
    std::suspend_never initial_suspend() noexcept { return {}; }
    std::suspend_never final_suspend() noexcept { return {}; }
    void unhandled_exception() { this->source.SetFailure(std::current_exception()); }

private:
    RefPin owner;
};

template <class T>
template <class F>
    requires std::invocable<F>
Task<T> Task<T>::Run(F work) {
    TaskSource<T> source;
    Client::Current().RunWorker([source, work = std::make_shared<F>(std::move(work))] {
        try {
            if constexpr (std::is_void_v<T>) {
                (*work)();
                source.FollowPosts();
                source.SetResult();
            } else {
                T result = (*work)();
                source.FollowPosts();
                source.SetResult(std::move(result));
            }
        } catch (...) {
            source.FollowPosts();
            source.SetFailure(std::current_exception());
        }
    });
    return source.GetTask();
}

// Asks work to stop. A default token never fires.
class CancellationToken {
public:
    CancellationToken() = default;
    bool CanBeCanceled() const { return requested != nullptr; }
    bool IsCancellationRequested() const { return requested && requested->load(); }
    void ThrowIfCancellationRequested() const {
        if (IsCancellationRequested()) throw CanceledException();
    }

private:
    friend class CancellationSource;
    std::shared_ptr<std::atomic<bool>> requested;
};

class CancellationSource {
public:
    CancellationSource() { token.requested = std::make_shared<std::atomic<bool>>(false); }
    CancellationToken Token() const { return token; }
    void Cancel() { token.requested->store(true); }

private:
    CancellationToken token;
};

}  // namespace game
