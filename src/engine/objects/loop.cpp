#include "engine/objects/loop.h"

#include <algorithm>

#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/base/main_queue.h"
#include "engine/objects/loop_state.h"
#include "engine/objects/scene.h"

namespace game {

namespace {

// By HookList.
constexpr uint8_t listedHooks[] = {ClassInfo::Frame, ClassInfo::LateFrame, ClassInfo::PhysicsStep};
// After a longer stop the game goes on where it was, in place of running the missed time at once.
constexpr float longestFrame = 1.0f / 3;

template <class F>
void EachLoadedComponent(F&& visit) {
    std::vector<Ref<Component>> all = Scenes::FindComponents<Component>();
    for (const Ref<Component>& component : all) {
        if (component) visit(*component);
    }
}

}  // namespace

Loop::State& Loop::Get() {
    static constinit ClientLocal<State> state;
    return *state;
}

Loop::State::~State() {
    ForgetGone(true);
}

void Loop::Step(float seconds) {
    State& state = Get();
    state.unscaledDelta = seconds;
    state.delta = std::min(seconds, longestFrame) * state.scale;
    state.unscaledNow += state.unscaledDelta;
    state.now += state.delta;
    ++state.frameCount;

    Scenes::RunRequests();
    state.RunPhase(FramePhase::Input);
    if (const int change = std::exchange(state.pauseChange, -1); change >= 0) {
        EachLoadedComponent([&](Component& component) { component.Guard(&Component::OnPause, change == 1); });
    }
    if (const int change = std::exchange(state.focusChange, -1); change >= 0) {
        EachLoadedComponent([&](Component& component) { component.Guard(&Component::OnFocus, change == 1); });
    }
    state.RunPhase(FramePhase::RoomReceive);
    Client::Current().Queue().Run();

    state.physicsRest += state.delta;
    if (state.physicsRest >= state.physicsDelta) state.RunPhase(FramePhase::BeforePhysics);
    for (; state.physicsRest >= state.physicsDelta; state.physicsRest -= state.physicsDelta) {
        state.CallHooks(State::PhysicsStepHooks, &Component::OnPhysicsStep);
        state.RunRoutines(Wait::Kind::PhysicsStep);
        state.RunPhase(FramePhase::Simulate);
    }
    state.RunPhase(FramePhase::AfterPhysics);

    state.RunPhase(FramePhase::PointerEvents);
    state.RunStarts();
    state.CallHooks(State::FrameHooks, &Component::OnFrame);
    state.RunLaterCalls();
    state.RunRoutines(Wait::Kind::NextFrame);
    state.RunPhase(FramePhase::Animate);
    state.RunPhase(FramePhase::BeforeLate);
    state.CallHooks(State::LateFrameHooks, &Component::OnLateFrame);
    state.RunPhase(FramePhase::RoomSend);
    state.RemoveDoomed();
    state.RunPhase(FramePhase::Layout);
    state.RunPhase(FramePhase::Draw);
    state.RunRoutines(Wait::Kind::EndOfFrame);
    state.RunPhase(FramePhase::EndOfFrame);
    state.RemoveDoomed();
    const std::vector<Ref<RefTarget>> gone = std::exchange(state.justDestroyed, {});
}

bool Loop::StepUntil(const std::function<bool()>& condition, int maxFrames) {
    for (int frame = 0; frame < maxFrames; ++frame) {
        if (condition()) return true;
        Step(1.0f / 60);
    }
    return condition();
}

void Loop::Add(FramePhase phase, std::function<void()> action) {
    Get().phases[size_t(phase)].push_back(std::move(action));
}

void Loop::Pause(bool paused) {
    Get().pauseChange = paused;
}
void Loop::Focus(bool focused) {
    Get().focusChange = focused;
}

void Loop::Quit() {
    State& state = Get();
    if (std::exchange(state.quitRequested, true)) return;
    EachLoadedComponent([](Component& component) { component.Guard(&Component::OnQuit); });
}

bool Loop::QuitRequested() {
    return Get().quitRequested;
}

void Loop::State::Join(Component& component) {
    for (int list = 0; list < 3; ++list) {
        if (component.info->hooks & listedHooks[list]) hooks[list].Add(component, component.places[list]);
    }
    if (!component.started) starting.push_back(Ref<Component>(&component));
}

void Loop::State::Leave(Component& component) {
    for (int list = 0; list < 3; ++list) hooks[list].Remove(component.places[list]);
}

void Loop::State::CallHooks(HookList list, void (Component::*hook)()) {
    const std::vector<Component*>& components = hooks[list].Items();
    // Whoever joins during the pass is called in the next one.
    const size_t count = components.size();
    for (size_t i = 0; i < count; ++i) {
        // What was made since the start hooks of the frame starts right before its first call.
        if (components[i] && !components[i]->started) Start(*components[i]);
        Component* component = components[i];
        if (!component) continue;
        try {
            (component->*hook)();
        } catch (...) {
            TellFailure(component->info->shortName, std::current_exception());
        }
    }
}

void Loop::State::TellFailure(const std::string& who, const std::exception_ptr& failure) {
    // This hook will fail in every frame to come: the first line says it all, the others how often.
    const int count = ++hookFailures[who + " " + DescribeFailure(failure)];
    if (count == 1) return Log::Unhandled(who, failure);
    if (count == 10 || count == 100 || count % 1000 == 0) {
        Log::Error(who, "Unhandled, " + std::to_string(count) + " times by now: " + DescribeFailure(failure));
    }
}

void Loop::State::Start(Component& component) {
    component.started = true;
    component.Guard(&Component::OnStart);
}

void Loop::State::RunStarts() {
    // A start hook may activate others, whose turn comes at once.
    while (!starting.empty()) {
        const std::vector<Ref<Component>> due = std::move(starting);
        starting.clear();
        for (const Ref<Component>& component : due) {
            if (component && component->running && !component->started) Start(*component);
        }
    }
}

void Loop::State::RunRoutines(Wait::Kind pass) {
    const size_t count = routines.size();
    for (size_t i = 0; i < count; ++i) {
        // Kept here, since it may end and start others, which moves the list.
        const RoutineHandle routine = routines[i];
        bool due = false;
        try {
            due = routine->IsDue(pass);
        } catch (...) {
            Log::Unhandled("Routine", std::current_exception());
            routine->Stop();
        }
        if (due) routine->Advance();
    }
    std::erase_if(routines, [](const RoutineHandle& routine) { return routine->IsEnded(); });
}

void Loop::State::RunLaterCalls() {
    std::vector<LaterCall> due;
    std::erase_if(laterCalls, [&](LaterCall& call) {
        if (!call.component) return true;
        if (Time::Now() < call.dueTime) return false;
        due.push_back(std::move(call));
        return true;
    });
    for (const LaterCall& call : due) {
        if (!call.component) continue;
        try {
            call.operation();
        } catch (...) {
            Log::Unhandled(call.component->info->shortName, std::current_exception());
        }
    }
}

void Loop::State::RunPhase(FramePhase phase) {
    std::vector<std::function<void()>>& actions = phases[size_t(phase)];
    for (size_t i = 0; i < actions.size(); ++i) {
        try {
            actions[i]();
        } catch (...) {
            Log::Unhandled("Loop", std::current_exception());
        }
    }
}

void Loop::State::RemoveDoomed() {
    while (!doomed.empty()) {
        const std::vector<Ref<RefTarget>> batch = std::move(doomed);
        doomed.clear();
        for (const Ref<RefTarget>& target : batch) {
            if (Object* object = dynamic_cast<Object*>(target.OrNull())) {
                Object::DestroyNow(Ref<Object>(object));
            } else if (Component* component = dynamic_cast<Component*>(target.OrNull())) {
                Object::DestroyNow(Ref<Component>(component));
            }
        }
    }
}

void Loop::State::RememberGone(RefTarget& target) {
    // Most have ended by now, and only their memory is still kept from here.
    if (gone.size() >= goneLimit) {
        std::erase_if(gone, [](const Gone& each) {
            if (each.life->Target()) return false;
            each.life->Unwatch();
            return true;
        });
        goneLimit = std::max<size_t>(1000, 2 * gone.size());
    }
    justDestroyed.push_back(Ref<RefTarget>(&target));
    target.Life()->Watch();
    gone.push_back({target.Life(), sceneLoads});
}

void Loop::State::ForgetGone(bool all) {
    std::erase_if(gone, [&](Gone& each) {
        if (each.life->Target() && !each.life->IsPinned() && (all || each.sceneLoad < sceneLoads - 1))
            each.life->Free();
        if (each.life->Target() && !all) return false;
        each.life->Unwatch();
        return true;
    });
}

float Time::Now() {
    return float(Loop::Get().now);
}
float Time::Delta() {
    return Loop::Get().delta;
}
float Time::UnscaledNow() {
    return float(Loop::Get().unscaledNow);
}
float Time::UnscaledDelta() {
    return Loop::Get().unscaledDelta;
}
float Time::Scale() {
    return Loop::Get().scale;
}
void Time::SetScale(float scale) {
    Loop::Get().scale = scale;
}
int Time::FrameCount() {
    return Loop::Get().frameCount;
}
float Time::PhysicsDelta() {
    return Loop::Get().physicsDelta;
}
float Time::PhysicsPart() {
    return std::min(Loop::Get().physicsRest / Loop::Get().physicsDelta, 1.0f);
}
void Time::SetPhysicsDelta(float seconds) {
    if (!(seconds > 0)) throw ArgumentOutOfRangeException("seconds");
    Loop::Get().physicsDelta = seconds;
}

}  // namespace game
