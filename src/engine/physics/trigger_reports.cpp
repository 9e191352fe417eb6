#include "engine/physics/trigger_reports.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/physics/character_mover.h"
#include "engine/physics/collider_state.h"
#include "engine/physics/collider_tree.h"
#include "engine/physics/contact.h"
#include "engine/physics/rigid_body.h"

namespace game {

namespace {

using Report = void (TriggerListener::*)(const Ref<Collider>& other);

void Tell(const Collider& trigger, Report report, const Ref<Collider>& other) {
    for (const Ref<TriggerListener>& listener : trigger.GetObject().FindAll<TriggerListener>()) {
        try {
            if (listener) (listener.Get()->*report)(other);
        } catch (...) {
            Log::Unhandled("Physics", std::current_exception());
        }
    }
}

// Whether two colliders on layers that meet have anything to report when they touch.
bool Concern(const Collider& trigger, const Collider& other) {
    const int layer = trigger.GetObject().Layer();
    // A movement trigger asks for room to move, which other triggers don't take.
    if (layer == Layers::MovementTrigger && other.IsTrigger()) return false;
    // A character's parts lie within each other all the time.
    const Ref<CharacterMover> mover = trigger.GetObject().FindInParents<CharacterMover>();
    const Ref<CharacterMover> otherMover = other.GetObject().FindInParents<CharacterMover>();
    if (mover && mover == otherMover) return false;
    return mover || otherMover || trigger.Body() || other.Body();
}

}  // namespace

void TriggerReports::Add(Collider& trigger) {
    trigger.state->triggerPlace = int(triggers.size());
    triggers.push_back(&trigger);
}

void TriggerReports::Remove(Collider& trigger) {
    if (trigger.state->triggerPlace >= 0) triggers[std::exchange(trigger.state->triggerPlace, -1)] = nullptr;
    for (const Ref<Collider>& other : std::exchange(trigger.state->inside, {})) {
        Tell(trigger, &TriggerListener::OnTriggerLeave, other);
    }
}

void TriggerReports::Run() {
    // Reports may switch triggers on and off.
    const size_t count = triggers.size();
    for (size_t i = 0; i < count; ++i) {
        if (triggers[i]) Run(*triggers[i]);
    }
    std::erase(triggers, nullptr);
    for (size_t i = 0; i < triggers.size(); ++i) triggers[i]->state->triggerPlace = int(i);
}

void TriggerReports::Run(Collider& trigger) {
    if (!trigger.GetObject().Find<TriggerListener>()) return;
    const Ref<Collider> self(&trigger);
    const ColliderShape& shape = trigger.Shape();
    std::vector<Ref<Collider>> now;
    const int layers = Layers::Meeting(trigger.GetObject().Layer());
    colliders.EachIn(shape.bounds, [&](Collider& other) {
        // Most are parts of the same character: to see that costs less than where they touch.
        if (&other != &trigger && Layers::MaskOf(other.GetObject().Layer()) & layers &&
            shape.bounds.Meets(other.state->shape.bounds) && Concern(trigger, other) &&
            Touch(shape, other.state->shape)) {
            now.push_back(Ref<Collider>(&other));
        }
    });

    std::vector<Ref<Collider>>& inside = trigger.state->inside;
    const auto has = [](const std::vector<Ref<Collider>>& list, const Ref<Collider>& wanted) {
        return std::any_of(list.begin(), list.end(),
                           [&](const Ref<Collider>& each) { return each.Kept() == wanted.Kept(); });
    };
    const std::vector<Ref<Collider>> before = inside;
    std::erase_if(inside, [&](const Ref<Collider>& other) { return !has(now, other); });
    for (const Ref<Collider>& other : before) {
        if (!has(now, other)) Tell(trigger, &TriggerListener::OnTriggerLeave, other);
    }
    for (const Ref<Collider>& other : now) {
        // What was told before may have switched either off.
        if (!self || !trigger.IsRunning() || !trigger.IsTrigger()) return;
        if (!other || !other->IsRunning()) continue;
        if (!has(inside, other)) {
            inside.push_back(other);
            Tell(trigger, &TriggerListener::OnTriggerEnter, other);
            if (!self || !trigger.IsRunning()) return;
        }
        Tell(trigger, &TriggerListener::OnTriggerStay, other);
    }
}

}  // namespace game
