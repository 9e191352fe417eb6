#pragma once

#include <coroutine>
#include <functional>
#include <memory>

#include "engine/objects/routine.h"

namespace game {

// The end of a routine that a task waits for.
class RoutineAwaiter {
public:
    bool IsCompleted() const;
    // Runs inside the routine's last step. A later callback replaces the earlier one.
    void OnCompleted(std::function<void()> callback) const;
    // Throws what the routine has thrown; InvalidOperationException while it still runs.
    void GetResult() const;

    bool await_ready() const { return IsCompleted(); }
    void await_suspend(std::coroutine_handle<> waiter) const { OnCompleted(waiter); }
    void await_resume() const { GetResult(); }

private:
    friend class RoutineAwaitBridge;
    struct State;
    std::shared_ptr<State> state;
};

// Lets a task wait for a routine, by simply awaiting it:
//
//     co_await dialog->ShowAndWait();
//
// The routine runs on a host that outlasts all scenes. The task goes on in the frame that ends the routine.
class RoutineAwaitBridge {
public:
    // Starts the routine. Main thread only.
    static RoutineAwaiter GetAwaiter(Routine routine);
};

inline RoutineAwaiter operator co_await(Routine&& routine) {
    return RoutineAwaitBridge::GetAwaiter(std::move(routine));
}

}  // namespace game
