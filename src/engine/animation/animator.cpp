/*
 * Plays a state machine on an object. The component keeps the parameter values and a Playback,
 * which exists while there is a machine and the object is active. A pass per client advances the
 * enabled animators in each frame; Advance moves the playback and then calls the operations that
 * its events name. Setting a machine or a rig makes a new playback.
 */
#include "engine/animation/animator.h"

#include "engine/animation/playback.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/base/place_list.h"
#include "engine/objects/loop.h"

namespace game {

REGISTER_CLASS(Animator);

// The animators of one client that run, those higher up in the tree first.
class AnimatorPass {
public:
    static inline ClientLocal<AnimatorPass> Instance;

    AnimatorPass() {
        Loop::Add(FramePhase::Animate, [this] { Run(); });
    }

    // Counts the objects above: 0 for a root, 1 for its child. The depth is kept in the animator
    // because Leave needs the level it joined, even if the object has a new parent by then.
    void Join(Animator& animator) {
        size_t depth = 0;
        for (Ref<Object> at = animator.GetObject().Parent(); at; at = at->Parent()) ++depth;
        if (depth >= levels.size()) levels.resize(depth + 1);
        animator.depth = int(depth);
        levels[depth].Add(animator, animator.place);
    }

    void Leave(Animator& animator) { levels[size_t(animator.depth)].Remove(animator.place); }

private:
    void Run() {
        // Events may start and stop animators.
        std::vector<Ref<Animator>> running;
        // Copies the lists first, as joining and leaving change them. An animator that starts
        // during the pass waits for the next frame, and one that was stopped by an earlier one is
        // skipped below.
        for (PlaceList<Animator>& level : levels) {
            running.insert(running.end(), level.Items().begin(), level.Items().end());
        }
        for (const Ref<Animator>& animator : running) {
            if (animator && animator->IsRunning()) animator->Advance(Time::Delta());
        }
    }

    // The animators that run, by the number of objects above them.
    std::vector<PlaceList<Animator>> levels;
};

Animator::Animator() = default;
Animator::~Animator() = default;

void Animator::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_stateMachine));
    visit(FIELD(_rig));
}

void Animator::SetStateMachine(const Ref<StateMachine>& value) {
    if (value == _stateMachine) return;
    _stateMachine = value;
    // Restart fills in values just when there are none, so those of the old machine have to go
    // first. A new rig keeps them.
    ResetValues();
    Restart();
}

void Animator::SetRig(const Ref<Rig>& value) {
    if (value == _rig) return;
    _rig = value;
    Restart();
}

void Animator::ResetValues() {
    values.clear();
    for (const StateMachine::Parameter& parameter : Parameters()) values.push_back(parameter.start);
}

// Drops the old playback in any case. Without a machine or on an inactive object there is none
// afterwards.
void Animator::Restart() {
    playback = nullptr;
    if (!_stateMachine || !GetObject().IsActive()) return;
    if (values.empty()) ResetValues();
    playback = std::make_shared<Playback>(GetObject(), _stateMachine, _rig, values);
}

void Animator::OnEnabled() {
    // Called for its effect: it makes the playback if nobody has asked for it yet.
    IsReady();
    AnimatorPass::Instance->Join(*this);
}

void Animator::OnDisabled() {
    AnimatorPass::Instance->Leave(*this);
    // If just the component was disabled, playback and values stay, and it goes on where it
    // stopped. With the object inactive both are reset, and it starts from the beginning next
    // time.
    if (GetObject().IsActive()) return;
    playback = nullptr;
    ResetValues();
}

std::span<const StateMachine::Parameter> Animator::Parameters() const {
    if (!_stateMachine) return {};
    _stateMachine->Prepare();
    return _stateMachine->parameters;
}

// Null for an unknown name, so reading gives 0 and setting does nothing. The values are filled on
// first use, which lets them be set before the object is active. The pointer holds until the
// values are reset.
float* Animator::Value(NameHash name) {
    if (!_stateMachine) return nullptr;
    if (values.empty()) ResetValues();
    const int index = _stateMachine->FindParameter(name);
    return index >= 0 ? &values[index] : nullptr;
}

float Animator::Get(NameHash name) const {
    const float* value = const_cast<Animator*>(this)->Value(name);
    return value ? *value : 0;
}

bool Animator::IsReady() {
    // While an object is being activated, others may come before OnEnabled.
    if (!playback) Restart();
    return playback != nullptr;
}

void Animator::SetTrigger(NameHash name) {
    // A trigger for an object that can't play is dropped, while the other setters keep their value
    // for later.
    if (IsReady()) SetFloat(name, 1);
}

void Animator::ResetTrigger(NameHash name) {
    SetFloat(name, 0);
}
void Animator::SetBool(NameHash name, bool value) {
    SetFloat(name, value ? 1 : 0);
}
void Animator::SetInteger(NameHash name, int value) {
    SetFloat(name, float(value));
}

void Animator::SetFloat(NameHash name, float value) {
    if (float* at = Value(name)) *at = value;
}

int Animator::LayerCount() const {
    return _stateMachine ? int(_stateMachine->layers.size()) : 0;
}

bool Animator::IsInTransition(int layer) const {
    return playback && playback->HasLayer(layer) && playback->IsInTransition(layer);
}

Animator::StateInfo Animator::CurrentState(int layer) const {
    return playback && playback->HasLayer(layer) ? playback->Current(layer) : StateInfo();
}

Animator::StateInfo Animator::NextState(int layer) const {
    return playback && playback->HasLayer(layer) ? playback->Next(layer) : StateInfo();
}

Animator::TransitionInfo Animator::CurrentTransition(int layer) const {
    return playback && playback->HasLayer(layer) ? playback->Transition(layer) : TransitionInfo();
}

// Unknown layers and states are ignored. The layer is checked before it is used as an index.
void Animator::Play(NameHash state, int layer, float normalizedTime) {
    if (!IsReady() || !playback->HasLayer(layer)) return;
    const int index = _stateMachine->layers[layer].FindState(state);
    if (index >= 0) playback->Play(layer, index, normalizedTime);
}

void Animator::CrossFade(NameHash state, int layer, float normalizedDuration, float normalizedOffset) {
    if (!IsReady() || !playback->HasLayer(layer)) return;
    const int index = _stateMachine->layers[layer].FindState(state);
    if (index >= 0) playback->CrossFade(layer, index, normalizedDuration, normalizedOffset);
}

void Animator::Advance(float seconds) {
    // Holds for direct calls too: a disabled animator doesn't move, even when asked by hand.
    if (!playback || !IsEnabled()) return;
    // A clip or an event may end all of this.
    const Ref<Animator> self(this);
    // An event may set another machine, which clears the member; this copy keeps the running
    // playback alive until its events are through.
    const std::shared_ptr<Playback> running = playback;
    running->Advance(seconds);
    for (const std::string& event : running->TakeEvents()) {
        bool known = false;
        for (const Ref<Component>& component : GetObject().FindAll<Component>()) {
            try {
                // The operator |= doesn't stop at the first success, so each component gets the
                // event. One that throws counts as knowing it, and the others still get their
                // turn.
                known |= component && component->Invoke(event);
            } catch (...) {
                Log::Unhandled("Animator", std::current_exception());
                known = true;
            }
        }
        // Said once per event, when no component on the object took it.
        if (!known) Log::Warning("Animator", GetObject().Describe() + " has no operation " + event);
    }
}

}  // namespace game
