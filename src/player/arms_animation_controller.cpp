#include "player/arms_animation_controller.h"

#include <algorithm>
#include <cmath>

#include "core/world/component_extensions.h"
#include "engine/maths/maths.h"
#include "engine/objects/loop.h"
#include "player/aim_controller.h"
#include "player/angle_math.h"
#include "player/animation/mecanim_controller.h"
#include "player/camera/player_fps_camera.h"
#include "player/movement/movement_controller.h"
#include "player/occlusion/player_occlusion_controller.h"
#include "player/player_controller.h"
#include "player/weapons/weapon_animation_controller.h"
#include "player/weapons/weapon_controller.h"

namespace game {

namespace {

// How far steps tilt the weapon and lean it over, in degrees for each metre that they shake it.
constexpr float ShakeTurns = 85;

// So much of the way to the target in a second; all of it in a long frame.
template <class T>
void Approach(T& value, T target, float rate, float deltaTime) {
    value += (target - value) * Clamp01(rate * deltaTime);
}

}  // namespace

void ArmsAnimationController::OnPreInitialize() {
    Controller::OnPreInitialize();
    playerController = GetRequiredComponent<PlayerController>(*this);
    aimController = GetRequiredComponent<AimController>(*this);
    mecanimController = GetRequiredComponent<MecanimController>(*this);
    movementController = GetRequiredComponentInChildren<MovementController>(*this);
    occlusionController = GetRequiredComponent<PlayerOcclusionController>(*this);
    footstepListeners = GetObject().FindAll<IFootstepListener>();
}

void ArmsAnimationController::OnInitialize(Team team) {
    Controller::OnInitialize(team);
    StartCycle(0);
    isWalking = false;
    traceState = FootstepTraceState::NotStated;
    lastLook = Transform().Angles();
    stepShake = {};
    weaponAnimation = nullptr;
}

void ArmsAnimationController::OnWeaponSet(const Ref<WeaponController>& weapon) {
    weaponAnimation = GetRequiredComponent<WeaponAnimationController>(*weapon)->AnimationParameters();
}

void ArmsAnimationController::OnMovementJump() {
    jumpPhase = JumpPhase::Jumped;
    jumpPhaseTime = Time::Now();
}

void ArmsAnimationController::OnMovementLand(float duration) {
    jumpPhase = JumpPhase::Landed;
    jumpPhaseTime = Time::Now();
    fallDuration = duration;
}

// --- the steps ---

void ArmsAnimationController::OnLateUpdate() {
    if (movementController->CurrentStateEnum() != MovementStateId::Walk) return;
    if (IsFpsViewMode()) {
        StepFreely(_footstepTraceParameters.FootstepCycleSpeedCurveFPS);
    } else if (occlusionController->IsVisible()) {
        StepWithAnimation();
    } else {
        StepFreely(_footstepTraceParameters.FootstepCycleSpeedCurveTPS);
    }
}

void ArmsAnimationController::StartCycle(float progress) {
    cycleProgress = progress;
    leftFootIsNext = progress < 0.5f;
}

void ArmsAnimationController::Advance(float cycles) {
    cycleProgress += cycles;
    if (leftFootIsNext && cycleProgress > 0.5f) {
        leftFootIsNext = false;
        for (const Ref<IFootstepListener>& listener : footstepListeners) listener->OnLeftFootDown();
    }
    if (cycleProgress > 1) {
        StartCycle(cycleProgress - 1);
        for (const Ref<IFootstepListener>& listener : footstepListeners) listener->OnRightFootDown();
    }
}

void ArmsAnimationController::StepFreely(const Curve& cyclesBySpeed) {
    const float speed = movementController->translationData.HorizontalSpeed();
    if (!isWalking) {
        if (speed <= _footstepTraceParameters.TracingStartMinSpeed) return;
        isWalking = true;
        walkStartTime = Time::Now();
        StartCycle(0);
    }
    Advance(cyclesBySpeed(speed) * Time::Delta());
    if (speed < _footstepTraceParameters.TracingStartMinSpeed) isWalking = false;
}

void ArmsAnimationController::StepWithAnimation() {
    const float speed = movementController->translationData.HorizontalSpeed();
    if (!Trace(speed)) {
        StartCycle(0);
        return;
    }
    float cycles = _footstepTraceParameters.FootstepCycleSpeedCurve(speed) * Time::Delta();
    if (traceState == FootstepTraceState::InProgress) {
        const float most = _footstepTraceParameters.FootstepCycleCorrectorSpeed * Time::Delta();
        cycles += Clamp(lastTraceProgress - (cycleProgress + cycles), -most, most);
    }
    Advance(cycles);
}

bool ArmsAnimationController::Trace(float speed) {
    using enum FootstepTraceState;
    if (speed < _footstepTraceParameters.TracingStartMinSpeed) {
        traceState = NotStated;
        return false;
    }
    const float now = Time::Now();
    const float progress = mecanimController->GetWalkAnimationProgress();
    const float last = std::exchange(lastTraceProgress, progress);
    switch (traceState) {
        case NotStated:
            traceState = Starting;
            return false;
        case Starting:
            // Until the animation moves, it says nothing.
            traceState = progress > last ? InProgress : InDeadzone;
            deadzoneStartTime = now;
            StartCycle(traceState == InProgress ? progress : 0);
            break;
        case InProgress:
            if (progress < last) {
                traceState = InDeadzone;
                deadzoneStartTime = now;
            }
            break;
        case InDeadzone:
            if (now - deadzoneStartTime > _footstepTraceParameters.DeadzoneDuration) traceState = InProgress;
            break;
    }
    return true;
}

// --- the view ---

void ArmsAnimationController::OnFpsSpinePostRotation() {
    // A frame without length has no speed.
    const float deltaTime = Time::Delta();
    if (deltaTime > 0) {
        ShakeWithSteps(deltaTime);
        TrailBehind(deltaTime);
    }
    PlaceCamera();
}

void ArmsAnimationController::ShakeWithSteps(float deltaTime) {
    Vector3 target;
    if (isWalking && weaponAnimation) {
        const ArmsAnimationParametres& shake = _armsAnimationParametres;
        target = Vector3{shake.XAxisAnimtion(cycleProgress), shake.YAxisAnimtion(cycleProgress),
                         shake.ZAxisAnimtion(cycleProgress)} *
                 (0.01f * weaponAnimation->ArmsShakeMult *
                  shake.ArmsShakingMultiplier(Time::Now() - walkStartTime));
    }
    Approach(stepShake, target, 20, deltaTime);
}

void ArmsAnimationController::TrailBehind(float deltaTime) {
    const Vector3 look = aimController->GetRotation();
    Approach(angularSpeed, AngleMath::AngleDeltas(look, lastLook) / deltaTime, 15, deltaTime);
    lastLook = look;

    const auto swing = [this](float speed) {
        const float part = speed / armsOffsetInfo.relativeSpeed;
        return std::copysign(armsOffsetInfo.offsetCoeffCurve(std::abs(part)), part);
    };
    Vector3 velocity = movementController->Velocity();
    velocity.y = 0;
    horizontal.Swing(swing(angularSpeed.y), 15, deltaTime);
    vertical.Swing(swing(angularSpeed.x), 15, deltaTime);
    dipped.Swing(JumpDip(), 22, deltaTime);
    ahead.Swing(std::min(0.25f * velocity.Length(), 1.0f), 12, deltaTime);
    const Vector3 right = Quaternion::Euler(0, look.y, 0) * Vector3::Right;
    aside.Swing(Clamp(0.22f * Vector3::Dot(velocity, right), -1.0f, 1.0f), 10, deltaTime);

    const TransformTR& side = horizontal.value > 0 ? armsOffsetInfo.right : armsOffsetInfo.left;
    const TransformTR& height = vertical.value > 0 ? armsOffsetInfo.down : armsOffsetInfo.up;
    const float sideways = std::min(std::abs(horizontal.value), 1.0f);
    const float upright = std::min(std::abs(vertical.value), 1.0f);
    const TransformTR& step = armsOffsetInfo.sidestep;
    const TransformTR& dip = armsOffsetInfo.dip;
    additiveCameraAnimation.pos =
        stepShake + step.pos * aside.value + dip.pos * dipped.value +
        Vector3{side.pos.x * sideways, height.pos.y * upright, armsOffsetInfo.running.pos.z * ahead.value};
    additiveCameraAnimation.rot = Vector3{height.rot.x * upright, side.rot.y * sideways, 0} +
                                  step.rot * aside.value + dip.rot * dipped.value +
                                  ShakeTurns * Vector3{stepShake.y, 0, stepShake.x};
}

float ArmsAnimationController::JumpDip() {
    if (jumpPhase == JumpPhase::NotStated) return 0;
    const bool jumped = jumpPhase == JumpPhase::Jumped;
    const float duration = jumped ? armsOffsetInfo.jumpDuration : armsOffsetInfo.landDuration;
    const float now = Time::Now();
    const float dip = CurvedValue::EvaluateCurve(
        jumped ? armsOffsetInfo.jumpAnimCurve : armsOffsetInfo.landAnimCurve, duration, jumpPhaseTime, now);
    if (now - jumpPhaseTime > duration) jumpPhase = JumpPhase::NotStated;
    return jumped ? dip : dip * armsOffsetInfo.FallDurationMultCurve(fallDuration);
}

void ArmsAnimationController::PlaceCamera() {
    if (!weaponAnimation) return;
    const bool narrow = playerController->FpsCamera() &&
                        PlayerFPSCamera::Instance()->FieldOfViewType() != FieldOfViewType::Standard;
    const TransformTR& offset = narrow ? weaponAnimation->FpsCamOffsetClassic : weaponAnimation->fpsCamOffset;
    const Object& spine = *GetBipedMap()->Spine2;
    Object& holder = *playerController->FpsCameraHolder();
    holder.SetPosition(spine.PointToWorld(offset.pos));
    holder.SetRotation(spine.Rotation() * Quaternion::Euler(offset.rot));
}

void ArmsAnimationController::VisitFields(FieldVisitor& visit) {
    Controller::VisitFields(visit);
    visit(FIELD(armsOffsetInfo));
    visit(FIELD(_footstepTraceParameters));
    visit(FIELD(_armsAnimationParametres));
}

REGISTER_CLASS(ArmsAnimationController);

}  // namespace game
