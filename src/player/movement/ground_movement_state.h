#pragma once

#include "player/movement/movement_state.h"

namespace game {

// What walking, standing and crouching share: feet on the ground.
class GroundMovementState : public MovementState {
public:
    using MovementState::MovementState;

    void OnPostUpdate() override { ApplyCharacterYaw(); }

protected:
    // Adds this step's way and fall to the body's motion. Changes to the jump state when there is no ground,
    // and when a jump is wanted.
    void MoveOnGround();
    // Brings the animator's direction up to the speed that the player really has.
    void UpdateAnimatorMoveDirection();
    // Turns the body. Here it turns back to where the player looks.
    virtual void ApplyCharacterYaw();

private:
    bool IsGrounded() const;
};

}  // namespace game
