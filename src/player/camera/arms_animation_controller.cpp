#include "player/camera/arms_animation_controller.h"

#include <algorithm>
#include <cmath>

#include "core/world/component_extensions.h"
#include "engine/maths/maths.h"
#include "engine/objects/loop.h"
#include "player/angle_math.h"
#include "player/animation/mecanim_controller.h"
#include "player/movement/movement_controller.h"
#include "player/occlusion/player_occlusion_controller.h"
#include "player/weapons/weapon_animation_controller.h"
#include "player/weapons/weapon_controller.h"
#include "settings/game_settings_manager.h"

namespace game {

namespace {

// So much of the way to the target in a second; all of it in a long frame.
template <class T>
void Approach(T& value, T target, float rate, float deltaTime) {
    value += (target - value) * Clamp01(rate * deltaTime);
}

}  // namespace

void ArmsAnimationController::OnPreInitialize() {
    Controller::OnPreInitialize();
    mecanimController = GetRequiredComponent<MecanimController>(*this);
    movementController = GetRequiredComponentInChildren<MovementController>(*this);
    occlusionController = GetRequiredComponent<PlayerOcclusionController>(*this);
    fpsCamPlaceholder = Object::Make("FPS_CamPlaceholder", Ref<Object>(&GetObject()));
    offsetPoints.pointTR.clear();
    for (const Ref<Object>& point : offsetPoints.point)
        AngleMath::ReadLocalPose(*point, offsetPoints.pointTR.emplace_back());
    footstepListeners = GetObject().FindAll<IFootstepListener>();
}

void ArmsAnimationController::OnInitialize(Team team) {
    Controller::OnInitialize(team);
    StartCycle(0);
    isWalking = false;
    traceState = FootstepTraceState::NotStated;
    prevAngles = fpsCamera->Angles();
    stepShake = {};
    armsShakeMultiplier = 0;
}

void ArmsAnimationController::OnBipedMapSet(const Ref<BipedMap>& map) {
    Controller::OnBipedMapSet(map);
    fpsCamPlaceholder->SetParent(map->Spine2);
}

void ArmsAnimationController::OnWeaponSet(const Ref<WeaponController>& weapon) {
    OnNewWeaponSet(weapon);
    armsShakeMultiplier =
        GetRequiredComponent<WeaponAnimationController>(*weapon)->AnimationParameters()->ArmsShakeMult;
}

void ArmsAnimationController::OnNewWeaponSet(const Ref<WeaponController>& weapon) {
    const WeaponAnimationParameters& animation =
        *GetRequiredComponent<WeaponAnimationController>(*weapon)->AnimationParameters();
    // A new field of view has the weapon set again.
    const bool isClassic =
        GameSettingsManager::Instance()->Settings()->FieldOfViewType != FieldOfViewType::Standard;
    const TransformTR& pose = isClassic ? animation.FpsCamOffsetClassic : animation.fpsCamOffset;
    fpsCamPlaceholder->SetLocalPosition(pose.pos);
    fpsCamPlaceholder->SetLocalAngles(pose.rot);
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
    if (isWalking) {
        const ArmsAnimationParametres& shake = _armsAnimationParametres;
        target = Vector3{shake.XAxisAnimtion(cycleProgress), shake.YAxisAnimtion(cycleProgress),
                         shake.ZAxisAnimtion(cycleProgress)} *
                 (0.01f * armsShakeMultiplier * shake.ArmsShakingMultiplier(Time::Now() - walkStartTime));
    }
    Approach(stepShake, target, 20, deltaTime);
}

void ArmsAnimationController::TrailBehind(float deltaTime) {
    const Vector3 angles = fpsDirective->Angles();
    Approach(curAngularSpeed, AngleMath::AngleDeltas(angles, prevAngles) / deltaTime, 15, deltaTime);
    prevAngles = angles;

    const auto swing = [this](float speed) {
        const float part = speed / armsOffsetInfo.relativeSpeed;
        return std::copysign(armsOffsetInfo.offsetCoeffCurve(std::abs(part)), part);
    };
    Vector3 velocity = movementController->Velocity();
    velocity.y = 0;
    Approach(curHor, swing(curAngularSpeed.y), 12, deltaTime);
    Approach(curVer, swing(curAngularSpeed.x) - JumpDip(), 12, deltaTime);
    Approach(curMov, std::min(0.25f * velocity.Length(), 1.0f), 13, deltaTime);

    // The way from rest to a point, as far as a weight says.
    const auto way = [this](int point, float weight) {
        const TransformTRS& from = offsetPoints.pointTR[OffsetPoints::Rest];
        const TransformTRS& to = offsetPoints.pointTR[point];
        const float part = Clamp01(std::abs(weight));
        return TransformTR{(to.pos - from.pos) * part, AngleMath::AngleDeltas(to.rot, from.rot) * part};
    };
    const TransformTR side = way(curHor > 0 ? OffsetPoints::Right : OffsetPoints::Left, curHor);
    const TransformTR height = way(curVer > 0 ? OffsetPoints::Down : OffsetPoints::Up, curVer);
    const TransformTR ahead = way(OffsetPoints::Running, curMov);
    additiveCameraAnimation.pos = Vector3{side.pos.x, height.pos.y, ahead.pos.z} + stepShake;
    additiveCameraAnimation.rot = {height.rot.x, side.rot.y, 0};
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
    fpsCamera->SetPosition(fpsCamPlaceholder->Position());
    fpsCamera->SetRotation(fpsCamPlaceholder->Rotation());
}

void ArmsAnimationController::SetFPSCameraPosition(const TransformTR& pose) {
    fpsCamPlaceholder->SetLocalPosition(pose.pos);
    fpsCamPlaceholder->SetLocalAngles(pose.rot);
    PlaceCamera();
}

TransformTR ArmsAnimationController::GetCameraDirectorLocalTR() {
    fpsCamPlaceholder->SetPosition(fpsCamera->Position());
    fpsCamPlaceholder->SetRotation(fpsCamera->Rotation());
    return {fpsCamPlaceholder->LocalPosition(), fpsCamPlaceholder->LocalAngles()};
}

void ArmsAnimationController::VisitFields(FieldVisitor& visit) {
    Controller::VisitFields(visit);
    visit(FIELD(offsetPoints));
    visit(FIELD(armsOffsetInfo));
    visit(FIELD(fpsDirective));
    visit(FIELD(fpsCamera));
    visit(FIELD(_footstepTraceParameters));
    visit(FIELD(_armsAnimationParametres));
}

REGISTER_CLASS(ArmsAnimationController);

}  // namespace game
