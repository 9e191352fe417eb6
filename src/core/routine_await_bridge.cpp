/*
 * Runs a routine on a lasting host component and lets a task wait for its end. GetAwaiter wraps
 * the routine in another one, which catches its failure, marks the shared state as completed and
 * then calls the continuation. The awaiter only reads that state.
 */
#include "core/routine_await_bridge.h"

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/objects/component.h"

namespace game {

// Shared by the awaiter and the wrapping routine, so either may go first.
struct RoutineAwaiter::State {
    std::function<void()> continuation;
    std::exception_ptr failure;
    bool isCompleted = false;
};

namespace {

constinit ClientLocal<Ref<Component>> host;

Component& Host() {
    // Made on first use, and again if it has been destroyed.
    if (!*host) {
        *host = Object::MakeWith<Component>("CoroutineAsyncBridge");
        (*host)->GetObject().SurviveSceneLoads();
    }
    return **host;
}

}  // namespace

bool RoutineAwaiter::IsCompleted() const {
    return state->isCompleted;
}

void RoutineAwaiter::OnCompleted(std::function<void()> callback) const {
    // Only stored, and called when the routine ends. It has to be set before that; await_ready
    // keeps a task from suspending on a finished routine.
    state->continuation = std::move(callback);
}

void RoutineAwaiter::GetResult() const {
    if (!state->isCompleted) throw InvalidOperationException("coroutine not yet completed");
    if (state->failure) std::rethrow_exception(state->failure);
}

RoutineAwaiter RoutineAwaitBridge::GetAwaiter(Routine routine) {
    RoutineAwaiter awaiter;
    awaiter.state = std::make_shared<RoutineAwaiter::State>();
    // Captures nothing and takes both by value: they then live in the coroutine's frame, which
    // outlasts this call.
    constexpr auto run = [](Routine routine, std::shared_ptr<RoutineAwaiter::State> state) -> Routine {
        try {
            co_yield std::move(routine);
        } catch (...) {
            state->failure = std::current_exception();
        }
        // Must come before the continuation, which calls GetResult and would throw while this is
        // false. The local function stays alive while it runs, even if it sets another callback.
        state->isCompleted = true;
        if (const auto continuation = std::move(state->continuation)) continuation();
    };
    // Runs the routine up to its first wait at once, so one that never waits has completed when
    // the awaiter is returned.
    Host().StartRoutine(run(std::move(routine), awaiter.state));
    return awaiter;
}

}  // namespace game
