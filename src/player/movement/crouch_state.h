#pragma once

#include "player/movement/ground_movement_state.h"
#include "player/timed_state.h"

namespace game {

// Crouching: low and slow, for as long as the button is held or there is something overhead.
class CrouchState : public GroundMovementState {
public:
    using GroundMovementState::GroundMovementState;

    void OnEnter() override;
    void OnUpdate() override;

private:
    enum class Phase { Moving, Idle, NotStated };
    TimedState<Phase> phase{Phase::NotStated};
};

}  // namespace game
