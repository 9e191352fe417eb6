/*
 * Drives coroutines from frame to frame. A RunningRoutine keeps nested routines on a stack:
 * Advance resumes the innermost, pushes one that is yielded, pops one that has ended and goes on
 * until a wait needs time or the stack is empty. IsDue tells whether that wait is over in a given
 * pass of the frame. Finish unlinks the routine from its component and destroys the coroutines
 * that are left.
 */
#include "engine/objects/routine.h"

#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/objects/running_routine.h"

namespace game {

Wait::Wait(Routine routine)
    : kind(Kind::Routine), inner(std::make_shared<game::Routine>(std::move(routine))) {}

Wait Wait::Seconds(float seconds) {
    Wait wait(Kind::Seconds);
    wait.seconds = seconds;
    return wait;
}

Wait Wait::Until(std::function<bool()> condition) {
    Wait wait(Kind::Until);
    wait.condition = std::move(condition);
    return wait;
}

Wait Wait::For(RoutineHandle other) {
    // Without a condition, Advance counts the wait as met and goes on at once.
    if (!other || other->IsEnded()) return Wait(Kind::Until);
    return Until([other = std::move(other)] { return other->IsEnded(); });
}

bool Routine::Step(std::exception_ptr innerFailure) {
    if (!handle || handle.done()) return false;
    promise_type& promise = handle.promise();
    // Yield::await_resume throws it inside the coroutine, where a try around the yield can catch
    // it.
    promise.innerFailure = std::move(innerFailure);
    handle.resume();
    if (promise.failure) std::rethrow_exception(std::exchange(promise.failure, nullptr));
    return !handle.done();
}

RunningRoutine::RunningRoutine(Component& host, Routine routine)
    : host(&host), before(std::exchange(host.lastRoutine, this)) {
    stack.push_back(std::move(routine));
}

RunningRoutine::~RunningRoutine() = default;

void RunningRoutine::Advance() {
    advancing = true;
    std::exception_ptr failure;
    while (!ended && !stack.empty()) {
        bool goesOn = false;
        try {
            // Takes the failure out, so it is gone if the coroutine catches it; what is thrown
            // instead goes to the next routine out.
            goesOn = stack.back().Step(std::exchange(failure, nullptr));
        } catch (...) {
            failure = std::current_exception();
        }
        if (ended) break;
        if (!goesOn) {
            stack.pop_back();
            continue;
        }
        wait = std::move(stack.back().Yielded());
        if (wait.kind == Wait::Kind::Routine) {
            if (*wait.inner) stack.push_back(std::move(*wait.inner));
            continue;
        }
        // A condition that is not there has already been met.
        if (wait.kind == Wait::Kind::Until && !wait.condition) continue;
        frame = Time::FrameCount();
        if (wait.kind == Wait::Kind::Seconds) dueTime = Time::Now() + wait.seconds;
        break;
    }
    advancing = false;
    if (failure) Log::Unhandled(host.Kept() ? host.Kept()->Class().shortName : "Routine", failure);
    if (ended || stack.empty()) Finish();
}

void RunningRoutine::Stop() {
    if (ended) return;
    ended = true;
    // A routine that stops itself runs on to its next wait.
    if (!advancing) Finish();
}

void RunningRoutine::Finish() {
    // Set first, so that a Stop called by a destructor below returns at once.
    ended = true;
    if (Component* component = host.Kept()) {
        RunningRoutine** link = &component->lastRoutine;
        while (*link && *link != this) link = &(*link)->before;
        if (*link) *link = before;
    }
    host = nullptr;
    while (!stack.empty()) stack.pop_back();
    wait = nullptr;
}

bool RunningRoutine::IsDue(Wait::Kind pass) {
    if (ended || advancing) return false;
    if (wait.kind == Wait::Kind::PhysicsStep || wait.kind == Wait::Kind::EndOfFrame) return wait.kind == pass;
    if (pass != Wait::Kind::NextFrame) return false;
    if (wait.kind == Wait::Kind::Until) {
        // Kept here, since it may end the routine.
        std::function<bool()> condition = std::move(wait.condition);
        const bool isMet = condition();
        if (!ended) wait.condition = std::move(condition);
        return isMet && !ended;
    }
    // The frame is compared too, so a wait begun in the physics pass is not over in the same
    // frame, even with zero seconds.
    return Time::FrameCount() != frame && (wait.kind == Wait::Kind::NextFrame || Time::Now() >= dueTime);
}

}  // namespace game
