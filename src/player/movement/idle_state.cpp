#include "player/movement/idle_state.h"

#include <cmath>
#include <utility>

#include "engine/maths/maths.h"
#include "player/angle_math.h"
#include "player/animation/mecanim_controller.h"
#include "player/movement/movement_controller.h"
#include "player/movement/movement_state_machine.h"

namespace game {

namespace {
// How far the head may look to the side.
constexpr float widest = 60;
}  // namespace

void IdleState::OnEnter() {
    appliedYaw = controller.CharacterTransform().Angles().y;
    phase.SetState(Phase::Standing, Time());
    StandUpright();
    if (stateMachine.Previous->Id == MovementStateId::Crouch) controller.CallOnStandEvent();
}

void IdleState::OnUpdate() {
    body.motion = {};
    if (body.HorizontalSpeed() > 0.3f) stateMachine.ChangeState(MovementStateId::Walk);
    if (CmdParameters().crouch) stateMachine.ChangeState(MovementStateId::Crouch);
    EaseStandCoefficient(5);
    body.jumpCoefficient = stateMachine.blenders.jumpBlender.Evaluate(Time());
    if (phase.current == Phase::Rotating) Turn();
    if (phase.current == Phase::Standing) WatchYaw();
    MoveOnGround();
    UpdateAnimatorMoveDirection();
}

void IdleState::Turn() {
    const PlayerTranslationParameters::IdleParameters& turn = parameters.idleParameters;
    if (std::exchange(phase.changed, false)) {
        turnCurveBlend = (std::abs(turnAngle) - widest) / (180 - widest);
        turnDuration = Lerp(turn.rotationDuration1, turn.rotationDuration2, turnCurveBlend);
        controller.MecanimController()->SetRotating(turnAngle);
    }
    const float start = phase.changeTime;
    const float part =
        Lerp(CurvedValue::EvaluateCurve(turn.rotationCurve1, turnDuration, start, Time()),
             CurvedValue::EvaluateCurve(turn.rotationCurve2, turnDuration, start, Time()), turnCurveBlend);
    appliedYaw = turnStartYaw + turnAngle * part;
    if (Time() - start > turnDuration) phase.SetState(Phase::Standing, Time());
}

void IdleState::WatchYaw() {
    phase.changed = false;
    const float bodyYaw = controller.CharacterTransform().Angles().y;
    const float ahead = AngleMath::AngleDelta(controller.MovementDirector().Angles().y, bodyYaw);
    if (std::abs(ahead) <= widest) return;
    turnAngle = ahead;
    turnStartYaw = bodyYaw;
    phase.SetState(Phase::Rotating, Time());
}

void IdleState::ApplyCharacterYaw() {
    Object& character = controller.CharacterTransform();
    const Vector3 angles = character.Angles();
    character.SetAngles({angles.x, appliedYaw, angles.z});
}

}  // namespace game
