/*
 * Runs the crouch: entering it sets the lower collider and the slower speed and starts the blend
 * from standing, and each update carries that blend on, checks for the way back to walking, moves
 * the body and then feeds the animator. The phase tells the animator once each time the player
 * comes to rest.
 */
#include "player/movement/crouch_state.h"

#include <utility>

#include "player/animation/mecanim_controller.h"
#include "player/movement/movement_controller.h"
#include "player/movement/movement_state_machine.h"

namespace game {

void CrouchState::OnEnter() {
    phase.SetState(Phase::Moving, Time());
    characterMover.SetHeight(parameters.characterColliderParameters.heightOnCrouch);
    characterMover.SetCentre(parameters.characterColliderParameters.centerOnCrouch);
    controller.CallOnCrouchEvent();
    stateMachine.blenders.standBlender.BlendToCurve(0.1f, parameters.crouchParameters.standToCrouchCurve,
                                                    body.standCoefficient, Time());
    body.speedMultiplier = parameters.crouchParameters.crouchSpeedMultiplier;
}

void CrouchState::OnUpdate() {
    ValueBlender& stand = stateMachine.blenders.standBlender;
    body.standCoefficient = stand.IsFinished(Time()) ? stand.EndValue() : stand.Evaluate(Time());
    // MoveOnGround adds to the motion, so what the last update left has to go first.
    body.motion = {};
    if (!CmdParameters().crouch && !controller.IsTouching()) stateMachine.ChangeState(MovementStateId::Walk);
    body.jumpCoefficient = stateMachine.blenders.jumpBlender.Evaluate(Time());

    // Between the two speeds both hold, and the player counts as moving.
    const float speed = body.HorizontalSpeed();
    if (phase.current == Phase::Moving) {
        // Cleared before the switch, so that a mark left from entering Moving isn't taken for one
        // from entering Idle.
        phase.changed = false;
        if (speed < 0.2f) phase.SetState(Phase::Idle, Time());
    }
    if (phase.current == Phase::Idle) {
        // Never taken back: the animator leaves that state by itself when the player moves.
        if (std::exchange(phase.changed, false)) controller.MecanimController()->SetCrouchIdle(true);
        if (speed > 0.1f) phase.SetState(Phase::Moving, Time());
    }
    MoveOnGround();
    UpdateAnimatorMoveDirection();
}

}  // namespace game
