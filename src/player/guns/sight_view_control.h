#pragma once

#include "player/timed_state.h"
#include "weapons/gun_parameters.h"

namespace game {

enum class SightViewState : int32_t { Neared, Approaching, MovingAway, NotStated, Default };

// Aiming down sights: how near a collimator sight is to the eye. The gun tells, the first-person camera
// follows.
class SightViewControl {
public:
    explicit SightViewControl(const Ref<GunParameters>& parameters) : parameters(parameters) {}

    const Ref<GunParameters>& Parameters() const { return parameters; }
    // 0 far, 1 at the eye.
    float Progress() const { return progress; }
    // Neared on the way to the eye and there, Default on the way back and otherwise.
    SightViewState State() const { return state; }
    // Approaching since the way to the eye began, MovingAway since the way back did.
    const TimedState<SightViewState>& Transition() const { return transition; }

    void SetProgress(float value, SightViewState newState) {
        progress = value;
        state = newState;
    }
    void StartApproach(float time) { transition.SetState(SightViewState::Approaching, time); }
    void StartMovingAway(float time) { transition.SetState(SightViewState::MovingAway, time); }

private:
    Ref<GunParameters> parameters;
    float progress = 0;
    SightViewState state = SightViewState::Default;
    TimedState<SightViewState> transition;
};

}  // namespace game
