#include "player/aim/aim_controller.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/world/component_extensions.h"
#include "engine/maths/maths.h"
#include "engine/objects/loop.h"
#include "player/angle_math.h"
#include "player/animation/mecanim_controller.h"
#include "player/animation/trunk_weight.h"
#include "player/curve_registry.h"
#include "player/movement/movement_controller.h"
#include "player/weapons/weapon_animation_controller.h"
#include "player/weapons/weapon_controller.h"

namespace game {

// A kerb lifts the feet at once. The eyes follow so fast that the highest one takes them a tenth of a second.
static constexpr float highestStep = 0.35f;
static constexpr float climbSpeed = highestStep / 0.1f;

// How quickly the chest gives way to a shot.
static constexpr float recoilRate = 17;

void AimController::OnPreInitialize() {
    Controller::OnPreInitialize();
    const AimingParameters& aiming = aimingParameters;
    for (const CurvedValue* curve : {&aiming.fpsAdditiveOffsetOnLand, &aiming.FPSOffsetCurveStandToCrouch,
                                     &aiming.FPSOffsetCurveCrouchToStand, &aiming.generalData.curve00,
                                     &aiming.generalData.curve01, &aiming.generalData.curve11})
        CurveRegistry::Register(*curve);
    mecanimController = GetRequiredComponent<MecanimController>(*this);
    movementController = GetRequiredComponentInChildren<MovementController>(*this);
    trunkWeight = GetRequiredComponent<TrunkWeight>(*this);
    spineListeners = GetObject().FindAll<ISpinePostRotationListener>();
}

void AimController::OnInitialize(Team team) {
    Controller::OnInitialize(team);
    hasWeaponOffsets = false;
    isCrouched = false;
    landOffsetBlender = stanceOffsetBlender = {};
    landOffsetBlender.SetCurve(aimingParameters.generalData.curve00.id, 1, 0);
    stanceOffsetBlender.SetCurve(aimingParameters.generalData.curve11.id, 1, 0);
    recoil = {};
    firedTime = -1;
    isVisible = true;
    SetRotation(Transform().Angles());
    sampleChannel.Clear();
}

void AimController::OnReturnToPool() {
    Controller::OnReturnToPool();
    viewPassPending = false;
}

void AimController::PrepareCharacterBipedMap(const Ref<BipedMap>& map) {
    Controller::PrepareCharacterBipedMap(map);
    map->Head->SetLocalAngles(aimingParameters.defaultHeadRotation);
}

// --- the look ---

void AimController::SetRotation(Vector3 angles) {
    aimingData.viewPitch = angles.x;
    aimingData.bodyYaw = angles.y;
    ApplyRotation();
}

void AimController::ApplyRotation() {
    FPSP_go->SetLocalAngles({aimingData.viewPitch, 0, 0});
    movementController->MovementDirector().SetAngles({0, aimingData.bodyYaw, 0});
}

// --- commands and snapshots ---

void AimController::ExecuteCommands(const PlayerInputMessage& input, float step, float time) {
    RecordSample();
    deltaTime = step;
    localTime = time;

    float yaw = aimingData.bodyYaw + input.deltaAngles.y;
    if (yaw < -180) yaw += 360;
    float elevation = -aimingData.viewPitch + input.deltaAngles.x;
    if (elevation < -180) elevation += 360;
    SetRotation({-Clamp(elevation, minimumX, maximumX), yaw, 0});

    UpdateWeaponOffset();
    aimingData.stanceBlend = stanceOffsetBlender.Evaluate(localTime);
    viewPassPending = true;
}

void AimController::RecordSample() {
    sampleChannel.AddSample(localTime);
    sampleChannel.SetValue(AimSnapshot::Pitch, aimingData.viewPitch);
    sampleChannel.SetValue(AimSnapshot::Yaw, aimingData.bodyYaw);
}

const AimSnapshot& AimController::GetSnapshot() {
    // Now, and again with the next command: the next snapshot's samples begin where these end.
    RecordSample();
    snapshot.time = localTime;
    snapshot.state = aimingData;
    snapshot.samples = sampleChannel;
    sampleChannel.Clear();
    return snapshot;
}

void AimController::SetSnapshot(const AimSnapshot& value) {
    localTime = value.time;
    if (!isVisible) return;
    aimingData = value.state;
    ApplyRotation();
    viewPassPending = true;
}

// --- what the other parts tell ---

void AimController::SetCrouched(bool value) {
    if (isCrouched == value) return;
    isCrouched = value;
    const CurvedValue& curve =
        value ? aimingParameters.FPSOffsetCurveCrouchToStand : aimingParameters.FPSOffsetCurveStandToCrouch;
    stanceOffsetBlender.BlendToCurve(curve.duration, curve, aimingData.stanceBlend, localTime);
}

void AimController::OnMovementLand(float) {
    landOffsetBlender.BlendToCurve(0.1f, aimingParameters.fpsAdditiveOffsetOnLand,
                                   landOffsetBlender.Evaluate(localTime), localTime);
}

void AimController::Hold::Change(const TransformTR& next, bool atOnce) {
    target = next;
    if (atOnce) current = next;
    from = current;
}

void AimController::OnWeaponSet(const Ref<WeaponController>& weapon) {
    const WeaponAnimationParameters& animation =
        *GetRequiredComponent<WeaponAnimationController>(*weapon)->AnimationParameters();
    standingOffset.Change(animation.weaponDirectorOnStand, !hasWeaponOffsets);
    crouchingOffset.Change(animation.weaponDirectorOnCrouch, !hasWeaponOffsets);
    hasWeaponOffsets = true;
    weaponSetTime = localTime;
    spineDirector->SetLocalAngles(animation.spineFPSDirectorTR.rot);
}

void AimController::ResetWeaponSwitchBlending() {
    standingOffset.from = standingOffset.target;
    crouchingOffset.from = crouchingOffset.target;
}

void AimController::UpdateWeaponOffset() {
    const float elapsed = localTime - weaponSetTime;
    const float duration = aimingParameters.weaponPHTDuration;
    const float blend = elapsed < duration ? aimingParameters.weaponPHTCurve(elapsed / duration) : 1;
    aimingData.weaponSwitchBlend = blend;
    for (Hold* hold : {&standingOffset, &crouchingOffset})
        hold->current = AngleMath::LerpTR(hold->from, hold->target, blend);

    // Half of it is left to the knees.
    const float upright = (std::min(movementController->translationData.standCoefficient, 1.0f) + 1) * 0.5f;
    aimingData.weaponOffset = AngleMath::LerpTR(crouchingOffset.current, standingOffset.current, upright);
    mecanimController->SetArmsOffsetCoeff(1 - upright);
}

// --- the pass that bends the body ---

void AimController::OnAnimatorUpdated() {
    if (!std::exchange(viewPassPending, false)) return;
    if (IsFpsViewMode()) {
        BendArms();
    } else {
        BendCharacter();
    }
}

void AimController::BendArms() {
    const Vector3 eyes = Vector3::Lerp(aimingParameters.FPSOffsetCrouch.pos,
                                       aimingParameters.FPSOffsetStand.pos, aimingData.stanceBlend);
    const float height = landOffsetBlender.Evaluate(localTime) + FollowSteps(localTime - lastFpsSpineTime);
    FPSP_go->SetLocalPosition(eyes + Vector3::Up * height);
    const Ref<Object>& spine = GetBipedMap()->Spine2;
    spine->SetPosition(spineDirector->Position());
    spine->SetRotation(spineDirector->Rotation());
    for (const Ref<ISpinePostRotationListener>& listener : spineListeners) listener->OnFpsSpinePostRotation();
    lastFpsSpineTime = localTime;
}

float AimController::FollowSteps(float seconds) {
    const float feet = movementController->translationData.position.y;
    const bool isOnFoot = movementController->CurrentStateEnum() != MovementStateId::Jump;
    const float least = isOnFoot ? std::max(followedHeight + climbSpeed * seconds, feet - highestStep) : feet;
    followedHeight = std::min(least, feet);
    return followedHeight - feet;
}

Quaternion AimController::WeaponDirection(const Quaternion& upperSpine) const {
    return upperSpine * Quaternion::Euler(aimingData.weaponOffset.rot);
}

Vector3 AimController::StepSwing() const {
    const float pace = Clamp01(movementController->translationData.HorizontalSpeed() / 5);
    const float stride = mecanimController->GetWalkAnimationProgress() * 2 * std::numbers::pi_v<float>;
    // Whoever runs to a side leans into it.
    const Vector3 velocity = Transform().Rotation().Inverse() * movementController->Velocity();
    const float breath = 0.7f * std::sin(localTime * 1.9f) * (1 - pace);
    // For a shot the weapon comes up.
    const float lean = 8 * Clamp(velocity.z / 5, -0.5f, 1) * Clamp01((localTime - firedTime) * 2 - 0.6f);
    return {(2.3f - 2.3f * std::cos(2 * stride)) * pace + breath + lean, 4 * std::sin(stride) * pace,
            2.2f * std::sin(stride) * pace - 5 * Clamp(velocity.x / 5, -1, 1)};
}

void AimController::Recoil() {
    firedTime = localTime;
    recoil.Push(3, recoilRate);
    trunkWeight->HoldStill();
}

void AimController::BendCharacter() {
    const BipedMap& map = *GetBipedMap();
    recoil.Pull(0, recoilRate, Time::Delta());
    const Vector3 swing = StepSwing() - Vector3::Right * recoil.value;
    const Vector3 look = FPSP_go->Angles() + swing;
    const Vector3 body = map.GetObject().Angles();
    const Vector3 weapon = WeaponDirection(map.Spine2->Rotation()).EulerAngles();
    // From the weapon to the look, but no further from the body than the spine can turn.
    const auto way = [](float look, float body, float weapon, float limit) {
        const float toBody = AngleMath::AngleDelta(body, weapon);
        return toBody + Clamp(AngleMath::AngleDelta(look, weapon) - toBody, -limit, limit);
    };
    BendSpine({way(look.x, body.x, weapon.x, aimingParameters.verticalClamp),
               way(look.y, body.y, weapon.y, aimingParameters.horizontalClamp), swing.z});
    for (const Ref<ISpinePostRotationListener>& listener : spineListeners) listener->OnTpsSpinePostRotation();
    lastTpsSpineTime = localTime;
    TurnHead();
}

void AimController::BendSpine(Vector3 angles) {
    if (tuningParams.disableSpinesRotation) return;
    const BipedMap& map = *GetBipedMap();
    Quaternion lower = map.Spine1->Rotation();
    Quaternion upper = map.Spine2->Rotation();
    // The upper bone goes with the lower one.
    const auto bend = [&](float lowerAngle, float upperAngle, Vector3 axis) {
        lower = Quaternion::AngleAxis(lowerAngle, axis) * lower;
        upper = Quaternion::AngleAxis(lowerAngle + upperAngle, axis) * upper;
    };
    bend(angles.y * 0.5f, angles.y * 0.5f, Transform().Up());
    const Vector3 right =
        Quaternion::LookRotation(WeaponDirection(upper) * Vector3::Forward) * Vector3::Right;
    bend(angles.x * 0.5f, angles.x * 0.5f, right);
    const Quaternion weapon = WeaponDirection(upper);
    const float roll = AngleMath::AngleDelta(angles.z, weapon.EulerAngles().z);
    bend(roll * 0.8f, roll * 0.2f, weapon * Vector3::Forward);
    map.Spine1->SetRotation(lower);
    map.Spine2->SetRotation(upper);
}

void AimController::TurnHead() {
    const BipedMap& map = *GetBipedMap();
    const Quaternion weapon = WeaponDirection(map.Spine2->Rotation());
    const Vector3 goal = weapon.EulerAngles() + aimingParameters.headOffset;
    const Quaternion axes = Quaternion::LookRotation(weapon * Vector3::Forward);
    Quaternion head = map.Head->Rotation();
    const auto angles = [&] { return (head * Quaternion::Euler(_headDirectiveAngles)).EulerAngles(); };
    head = Quaternion::AngleAxis(AngleMath::AngleDelta(goal.y, angles().y), Transform().Up()) * head;
    head = Quaternion::AngleAxis(AngleMath::AngleDelta(goal.x, angles().x), axes * Vector3::Right) * head;
    head = Quaternion::AngleAxis(AngleMath::AngleDelta(goal.z, angles().z), axes * Vector3::Forward) * head;
    map.Head->SetRotation(head);
}

bool AimController::IsSpineFPSRotationApplied(float time) const {
    return std::abs(time - lastFpsSpineTime) < 1e-5f;
}

bool AimController::IsSpineTPSotationApplied(float time) const {
    return std::abs(time - lastTpsSpineTime) < 1e-5f;
}

void AimController::VisitFields(FieldVisitor& visit) {
    Controller::VisitFields(visit);
    visit(FIELD(minimumX));
    visit(FIELD(maximumX));
    visit(FIELD(FPSP_go));
    visit(FIELD(spineDirector));
    visit(FIELD(_headDirectiveAngles));
    visit(FIELD(aimingParameters));
    visit(FIELD(tuningParams));
}

REGISTER_CLASS(AimController);

}  // namespace game
