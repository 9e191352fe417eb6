#pragma once

#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "engine/animation/rig.h"
#include "engine/animation/state_machine.h"
#include "engine/objects/component.h"

namespace game {

class Playback;

// Plays an animation state machine on its object and what is below: bones and other nodes by name, stored
// fields of components, operations that clips call. It advances by itself in each frame, after OnFrame and
// before OnLateFrame, so code that moves bones in OnLateFrame has the last word. An animator higher up in the
// tree goes first.
//
// Without a state machine it does nothing. It works the same without a picture. Deactivating its object loses
// the states and the parameters; disabling the component only stops it.
//
//     animator->SetTrigger("open");
//     if (animator->CurrentState(1).Is("Idle_AKR")) ...
class Animator : public Component {
public:
    // What a layer plays or is going to. All zero where there is no such layer or state.
    struct StateInfo {
        NameHash name;
        // "Layer.State".
        NameHash path;
        // Loops since the state began; the whole part counts those that are over. Goes on after the end of a
        // clip.
        float normalizedTime = 0;
        // Seconds of one loop at speed 1.
        float length = 0;
        float speed = 0;
        float speedMultiplier = 0;

        // Whether this is the state of that name or path.
        bool Is(NameHash other) const { return other != NameHash() && (other == name || other == path); }
    };
    struct TransitionInfo {
        NameHash name;
        // 0 to 1.
        float normalizedTime = 0;
    };

    Animator();
    ~Animator() override;

    // Setting the machine that it has changes nothing. Taking it away and giving it back starts anew.
    void SetStateMachine(const Ref<StateMachine>& value);
    const Ref<StateMachine>& GetStateMachine() const { return _stateMachine; }
    // Bones that no clip moves stand as the rig has them. Without a rig they stay as they are.
    void SetRig(const Ref<Rig>& value);
    const Ref<Rig>& GetRig() const { return _rig; }

    // --- parameters: unknown names change nothing and read as 0 ---

    std::span<const StateMachine::Parameter> Parameters() const;
    // Stays set until a transition uses it. An inactive object takes none.
    void SetTrigger(NameHash name);
    void ResetTrigger(NameHash name);
    void SetBool(NameHash name, bool value);
    void SetInteger(NameHash name, int value);
    void SetFloat(NameHash name, float value);
    int GetInteger(NameHash name) const { return int(Get(name)); }
    float GetFloat(NameHash name) const { return Get(name); }

    // --- layers ---

    int LayerCount() const;
    bool IsInTransition(int layer) const;
    StateInfo CurrentState(int layer) const;
    // All zero while the layer is not in a transition.
    StateInfo NextState(int layer) const;
    TransitionInfo CurrentTransition(int layer) const;

    // The next evaluation shows the state at exactly this time. An unknown state changes nothing.
    void Play(NameHash state, int layer = 0, float normalizedTime = 0);
    // Blends into the state over a part of the current state's length, starting it at the offset. Does
    // nothing when the layer is in the state or on its way to it.
    void CrossFade(NameHash state, int layer, float normalizedDuration, float normalizedOffset = 0);

    // Evaluates now: everything has its new place, and events have been called, when it returns. 0 applies
    // what was set since the last evaluation.
    void Advance(float seconds);

    void OnEnabled() override;
    void OnDisabled() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    friend class AnimatorPass;

    // The value of a parameter; null when there is none of that name.
    float* Value(NameHash name);
    float Get(NameHash name) const;
    void Restart();
    // Whether it plays, or can begin to: with a state machine, on an active object.
    bool IsReady();
    void ResetValues();

    Ref<StateMachine> _stateMachine;
    Ref<Rig> _rig;
    std::vector<float> values;
    // What the animator is doing; null without a state machine, and on an inactive object.
    std::shared_ptr<Playback> playback;
    // Among the animators that run: how many objects are above it, and its place among those alike.
    int depth = 0;
    int place = -1;
};

}  // namespace game
