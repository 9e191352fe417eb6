#pragma once

#include "player/movement/air_control_tracker.h"
#include "player/movement/movement_state.h"
#include "player/timed_state.h"

namespace game {

// Jumping and falling: in the air after a leap, or after walking off an edge. The speed of the take-off
// carries the player on; the way turns with the head, and the stick adds a little (air control).
class JumpState : public MovementState {
public:
    enum class Phase {
        // On the way up of a leap.
        Starting = 1,
        // On the way down.
        Landing,
        // Told by a snapshot: there is nothing but gravity.
        NotStated
    };

    using MovementState::MovementState;

    // Called right after the state was entered.
    void SetPhase(Phase value) { phase.SetState(value, Time()); }

    void OnEnter() override;
    void OnUpdate() override;
    void OnExit() override;

private:
    void Ascend();
    // Seconds until the player is down; 2 when there is nothing below.
    float EstimateLandTime() const;
    // Turns the way through the air after the head.
    void TurnInAir();
    // How much of the speed is left since the stick was pulled back.
    float CarryFactor(Vector3 worldMove);

    TimedState<Phase> phase{Phase::NotStated};
    // The speed upwards, in metres a second.
    float upwardSpeed = 0;
    // The speed over the ground, along the body's worldMoveDirection.
    float carrySpeed = 0;
    // When the player began to come down; that of the last jump while they go up.
    float descentStartTime = 0;
    bool movementStopped = false;
    float movementStopTime = 0;
    AirControlTracker airControl;
};

}  // namespace game
