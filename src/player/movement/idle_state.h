#pragma once

#include "player/movement/ground_movement_state.h"
#include "player/timed_state.h"

namespace game {

// Standing still, upright. The body keeps looking the same way while the player looks about; more than 60
// degrees off, it turns after them.
class IdleState : public GroundMovementState {
public:
    using GroundMovementState::GroundMovementState;

    void OnEnter() override;
    void OnUpdate() override;

private:
    void ApplyCharacterYaw() override;
    void Turn();
    void WatchYaw();

    enum class Phase { Rotating, Standing, NotStated };
    TimedState<Phase> phase{Phase::NotStated};
    // Where the body looks in the world, in degrees.
    float appliedYaw = 0;

    // The turn that is on: from where, by how much, and which mixture of the two authored ones it is.
    float turnStartYaw = 0;
    float turnAngle = 0;
    float turnCurveBlend = 0;
    float turnDuration = 0;
};

}  // namespace game
