#include "player/movement/jump_state.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/maths/maths.h"
#include "player/angle_math.h"
#include "player/animation/mecanim_controller.h"
#include "player/movement/movement_controller.h"
#include "player/movement/movement_modifiers.h"
#include "player/movement/movement_state_machine.h"

namespace game {

void JumpState::OnEnter() {
    const Object& root = controller.MovementDirector();
    body.worldMoveDirection =
        root.DirectionToWorld({body.smoothedDirection.x, 0, body.smoothedDirection.y}).Normalized();
    StandUpright();
    stateMachine.blenders.jumpBlender.BlendToCurve(0.2f, parameters.jumpParameters.jumpCurve,
                                                   body.jumpCoefficient, Time());
    airControl.Reset(body, root);
    movementStopped = false;
    // A leap gets its speed with the first step in the air.
    upwardSpeed = 0;
    controller.MecanimController()->SetUpwardSpeed(upwardSpeed);
    carrySpeed = body.HorizontalSpeed();
    body.smoothedDirection = {};
}

void JumpState::OnExit() {
    ValueBlender& blender = stateMachine.blenders.jumpBlender;
    blender.BlendToCurve(0.2f, parameters.jumpParameters.landCurve, body.jumpCoefficient, Time());
    body.jumpCoefficient = blender.Evaluate(Time() + 0.001f);
    phase.SetState(Phase::NotStated, Time());
}

void JumpState::OnUpdate() {
    const float dt = DeltaTime();
    const PlayerTranslationParameters::JumpParameters& jump = parameters.jumpParameters;
    const MovementModifiers& modifiers = *MovementModifiers::Current;
    const Object& root = controller.MovementDirector();

    body.motion = {};
    if (TimeInState() > 0.3f && characterMover.IsGrounded()) {
        upwardSpeed = 0;
        // Whoever comes onto a crate on the way up hasn't fallen at all.
        const float fall = phase.current == Phase::Starting ? 0 : Time() - descentStartTime;
        stateMachine.ChangeState(MovementStateId::Walk);
        return controller.CallOnLandEvent(fall);
    }
    if (phase.current == Phase::Landing) {
        if (std::exchange(phase.changed, false)) descentStartTime = Time();
        body.jumpCoefficient -= body.jumpCoefficient * Clamp01(5 * dt);
    }
    if (phase.current == Phase::Starting) Ascend();

    airControl.Update(body, root, dt);
    const Vector3 wanted = root.DirectionToWorld(body.HorizontalInput());
    const float carried = CarryFactor(wanted);
    TurnInAir();

    upwardSpeed -= modifiers.Gravity * dt;
    body.motion += root.Up() * (upwardSpeed * dt);
    // Whoever has run into something doesn't go on behind it.
    if (const auto average = airControl.AverageSpeed(); average && *average < 2) carrySpeed = *average;
    const CurvedValue& least = jump.minSpeedCurve;
    const float speed = std::max(
        CurvedValue::EvaluateCurve(least.curve, least.duration, EnterTime, Time()) * least.multiplier,
        carrySpeed);
    const float push = std::min(body.inputDirection.Length(), 1.0f) * jump.JumpMoveSpeed;
    body.motion += wanted.Normalized() * (push * dt) + body.worldMoveDirection * (carried * speed * dt);

    controller.MecanimController()->SetEstimatedLandTime(EstimateLandTime());
    controller.MecanimController()->SetUpwardSpeed(upwardSpeed);
}

void JumpState::Ascend() {
    if (std::exchange(phase.changed, false)) {
        upwardSpeed = MovementModifiers::Current->JumpSpeed;
        controller.CallOnJumpEvent();
    }
    // At the top, or under a ceiling.
    const float rising = body.VerticalSpeed();
    if (TimeInState() > 0.1f && rising < 0.05f) {
        descentStartTime = Time();
        upwardSpeed = rising;
        SetPhase(Phase::Landing);
    }
    body.jumpCoefficient = stateMachine.blenders.jumpBlender.Evaluate(Time());
    EaseStandCoefficient(4);
}

float JumpState::CarryFactor(Vector3 wanted) {
    const Vector2 way = AngleMath::XZ(body.worldMoveDirection);
    if (airControl.MoveInputStarted() && std::abs(AngleMath::SignedAngle(AngleMath::XZ(wanted), way)) > 120) {
        movementStopped = true;
        movementStopTime = Time();
    }
    if (!movementStopped) return 1;
    const CurvedValue& stop = parameters.jumpParameters.MovementStopCurve;
    return CurvedValue::EvaluateCurve(stop.curve, stop.duration, movementStopTime, Time());
}

void JumpState::TurnInAir() {
    if (!(double(body.inputDirection.Length()) > 0.3)) return;
    const PlayerTranslationParameters::JumpParameters& jump = parameters.jumpParameters;
    const float yawSpeed = airControl.YawSpeed();
    const float side = AngleMath::SignedAngle(body.inputDirection, {0, 1});
    if ((side >= 0) != (yawSpeed >= 0)) return;
    const float turn = jump.YRotationSpeedCurve(std::abs(yawSpeed) / 100) * 100 *
                       jump.YRotationSpeedMultCurve(std::abs(side / 180)) * DeltaTime();
    body.worldMoveDirection =
        Quaternion::AngleAxis(yawSpeed >= 0 ? turn : -turn, Vector3::Up) * body.worldMoveDirection;
}

float JumpState::EstimateLandTime() const {
    // From a little above the feet, which may stand on the floor already.
    const Vector3 feet = controller.MovementDirector().Position() + Vector3::Up * 0.05f;
    const auto ground = Physics::CastRay(feet, -Vector3::Up, 100, Layers::MaskOf(Layers::Default));
    if (!ground) return 2;
    const float gravity = MovementModifiers::Current->Gravity;
    return (upwardSpeed + std::sqrt(upwardSpeed * upwardSpeed + 2 * gravity * ground->distance)) / gravity;
}

}  // namespace game
