#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

#include "engine/base/ref.h"

namespace game {

class Routine;
class RunningRoutine;
template <class T>
class Task;

// What a routine waits for. The default is the next frame.
class Wait {
public:
    enum class Kind { NextFrame, Seconds, PhysicsStep, EndOfFrame, Until, Routine };

    Wait() = default;
    Wait(std::nullptr_t) {}
    // Runs another routine to its end: its first step at once, then on in the pass in which it ends.
    Wait(Routine inner);

    // Waits for scaled game time; one frame at the earliest.
    static Wait Seconds(float seconds);
    static Wait PhysicsStep() { return Wait(Kind::PhysicsStep); }
    // Waits until after the drawing of the same frame.
    static Wait EndOfFrame() { return Wait(Kind::EndOfFrame); }
    // Waits for the first frame in which the condition holds.
    static Wait Until(std::function<bool()> condition);
    // Waits for the end of a started routine; a null one counts as ended.
    static Wait For(std::shared_ptr<RunningRoutine> other);
    // Waits for the end of a task. One that has already ended costs no frame.
    template <class T>
    static Wait For(const Task<T>& task) {
        return task.IsCompleted() ? Wait(Kind::Until) : Until([task] { return task.IsCompleted(); });
    }

private:
    friend class RunningRoutine;
    explicit Wait(Kind kind) : kind(kind) {}

    Kind kind = Kind::NextFrame;
    float seconds = 0;
    std::function<bool()> condition;
    std::shared_ptr<Routine> inner;
};

// A coroutine: work that goes on over several frames. Making one runs nothing; a component runs it:
//
//     Routine Splash::FadeOut() {
//         for (float alpha = 1; alpha > 0; alpha -= Time::Delta()) {
//             _group->SetAlpha(alpha);
//             co_yield nullptr;
//         }
//     }
//     StartRoutine(FadeOut());
//
// An operation of a component keeps that component's memory for as long as the routine exists.
// A lambda that is a routine must not capture: pass arguments.
class [[nodiscard]] Routine {
public:
    class promise_type;

    Routine() = default;
    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine() {
        if (handle) handle.destroy();
    }

    explicit operator bool() const { return handle != nullptr; }
    // Runs one step by hand, whatever the routine waits for. False when it has ended; its failure is thrown.
    bool Step() { return Step(nullptr); }
    // What the last step yielded.
    Wait& Yielded() const;

private:
    friend class RunningRoutine;
    bool Step(std::exception_ptr innerFailure);
    explicit Routine(std::coroutine_handle<promise_type> handle) : handle(handle) {}
    std::coroutine_handle<promise_type> handle;
};

class Routine::promise_type {
public:
    promise_type() = default;
    template <std::derived_from<RefTarget> Self, class... Args>
    explicit promise_type(Self& self, Args&&...) : owner(self.RefTarget::Life()) {}

    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    // What an inner routine throws comes out of the yield that waits for it.
    struct Yield : std::suspend_always {
        promise_type& promise;
        void await_resume() const {
            if (std::exception_ptr inner = std::exchange(promise.innerFailure, nullptr))
                std::rethrow_exception(inner);
        }
    };
    Yield yield_value(Wait wait) {
        yielded = std::move(wait);
        return {{}, *this};
    }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }

private:
    friend class Routine;
    Wait yielded;
    std::exception_ptr failure;
    std::exception_ptr innerFailure;
    RefPin owner;
};

inline Wait& Routine::Yielded() const {
    return handle.promise().yielded;
}

// A routine under way. Kept by whoever wants to stop it or wait for it.
using RoutineHandle = std::shared_ptr<RunningRoutine>;

}  // namespace game
