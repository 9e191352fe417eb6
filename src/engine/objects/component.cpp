#include "engine/objects/component.h"

#include "engine/base/log.h"
#include "engine/objects/loop_state.h"

namespace game {

Component::Component() = default;
Component::~Component() = default;

std::string Component::Describe() const {
    if (!info) return RefTarget::Describe();
    return (object.Kept() ? object.Kept()->Name() : "") + " (" + info->fullName + ")";
}

template <class... Args>
void Component::Guard(void (Component::*hook)(Args...), Args... args) {
    try {
        (this->*hook)(args...);
    } catch (...) {
        Log::Unhandled(info->shortName, std::current_exception());
    }
}
template void Component::Guard(void (Component::*hook)());
template void Component::Guard(void (Component::*hook)(bool), bool);

void Component::SetEnabled(bool value) {
    enabled = value;
    if (!IsMissing()) UpdateRunning();
}

void Component::UpdateRunning() {
    if (GetObject().active && !created) {
        created = true;
        Guard(&Component::OnCreate);
    }
    // The hook may have switched the component or its object off, or have brought it to running already.
    const bool shall = enabled && GetObject().active && !IsMissing();
    if (shall == running) return;
    running = shall;
    if (running) {
        Loop::Get().Join(*this);
        Guard(&Component::OnEnabled);
    } else {
        Loop::Get().Leave(*this);
        Guard(&Component::OnDisabled);
    }
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (IsMissing() || !GetObject().active) {
        Log::Error(info->shortName, "Routine couldn't be started because " + Describe() + " is inactive");
        return nullptr;
    }
    const RoutineHandle running = std::make_shared<RunningRoutine>(*this, std::move(routine));
    Loop::Get().routines.push_back(running);
    running->Advance();
    return running->IsEnded() ? nullptr : running;
}

void Component::StopRoutine(const RoutineHandle& routine) {
    if (routine && routine->Host().Kept() == this) routine->Stop();
}

void Component::StopAllRoutines() {
    if (!lastRoutine) return;
    std::vector<RoutineHandle> all;
    for (RunningRoutine* each = lastRoutine; each; each = each->Before())
        all.push_back(each->shared_from_this());
    // In the order in which they were started.
    for (auto routine = all.rbegin(); routine != all.rend(); ++routine) (*routine)->Stop();
}

void Component::CallLater(float seconds, std::function<void()> operation) {
    Loop::Get().laterCalls.push_back({Ref<Component>(this), Time::Now() + seconds, std::move(operation)});
}

}  // namespace game
