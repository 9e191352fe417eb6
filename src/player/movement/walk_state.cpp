/*
 * Runs walking as a state of the movement machine: entering sets up the body and its speed, and
 * each update moves first and then decides whether to leave.
 */
#include "player/movement/walk_state.h"

#include "player/movement/movement_controller.h"
#include "player/movement/movement_state_machine.h"

namespace game {

void WalkState::OnEnter() {
    // Only coming out of a crouch counts as standing up.
    if (stateMachine.Previous->Id == MovementStateId::Crouch) controller.CallOnStandEvent();
    StandUpright();
    body.speedMultiplier = parameters.walkParameters.walkSpeedMultiplier;
}

void WalkState::OnUpdate() {
    body.motion = {};
    MoveOnGround();
    UpdateAnimatorMoveDirection();
    // Crouching is asked first, so it wins over Idle at low speed. Either change skips the
    // coefficients below.
    if (CmdParameters().crouch) return stateMachine.ChangeState(MovementStateId::Crouch);
    if (body.HorizontalSpeed() < 0.1f) return stateMachine.ChangeState(MovementStateId::Idle);
    body.jumpCoefficient = stateMachine.blenders.jumpBlender.Evaluate(Time());
    EaseStandCoefficient(5);
}

}  // namespace game
