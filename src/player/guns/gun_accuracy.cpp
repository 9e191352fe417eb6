#include <algorithm>

#include "engine/maths/maths.h"
#include "player/animation/mecanim_controller.h"
#include "player/guns/gun_controller.h"
#include "player/movement/movement_controller.h"
#include "player/movement/movement_modifiers.h"
#include "player/player_controller.h"

namespace game {

void GunController::UpdateAccuracy() {
    const MovementController& movement = *Player()->MovementController();
    const bool isStanding = movement.translationData.standCoefficient > 0.5f;
    const game::GunParameters& gun = *gunParameters;
    Vector2 target{1, 1};  // of recoil and of chance
    if (IsAimingCollimator()) {
        target = isStanding ? Vector2{gun.RecoilAimMult(), gun.AccuracyAimMult()}
                            : Vector2{gun.RecoilAimMultOnCrouch(), gun.AccuracyAimMultOnCrouch()};
    } else if (!isStanding) {
        target = {gun.RecoilMultOnCrouch(), gun.AccuracyMultOnCrouch()};
    }
    // A third of the way in a frame of 60 a second.
    const float share = Clamp01(DeltaTime() * 20);
    recoilMultiplier += (target.x - recoilMultiplier) * share;
    accuracyMultiplier += (target.y - accuracyMultiplier) * share;

    const bool isJumping = movement.CurrentStateEnum() == MovementStateId::Jump;
    const float speed = isJumping ? movement.CharacterMaxWalkSpeed() : movement.Velocity().Length();
    if (isJumping) {
        additiveDispersion = MovementModifiers::Current->IgnoreJumpInaccuracy
                                 ? gun.AccuracyAdditiveCurve()(0) * accuracyMultiplier
                                 : gun.AccuracyAdditiveCurve()(speed) * gun.AccuracyMultOnJump();
    } else if (gun.SightType() != SightType::Default && aimingState.current == AimingState::NotAiming) {
        additiveDispersion = gun.AdditiveNoAimDispertionCurve()(speed) * accuracyMultiplier;
    } else {
        additiveDispersion +=
            (gun.AccuracyAdditiveCurve()(speed) * accuracyMultiplier - additiveDispersion) * share;
    }
}

Vector2 GunController::GetShotDeviation(const RecoilState& state, float dispersion) const {
    const float radius = accuracyMultiplier * dispersion + additiveDispersion;
    return Vector2{state.XDeviation, state.YDeviation} * recoilMultiplier +
           RecoilCalculator::RandomSpread() * radius;
}

void GunController::UpdateCameraRecoil() {
    if (IsFpsViewMode()) {
        const RecoilState state = recoil->Evaluate(LocalTime());
        const Vector2 deviation = Vector2{state.XDeviation, state.YDeviation} * recoilMultiplier;
        accuracyData.RecoilAngle = std::max(deviation.x, deviation.y);
        accuracyData.AccuracyAngle = state.AngleDispertion + additiveDispersion;
        const Vector2 kick = deviation * gunParameters->RecoilParameters().cameraDeviationCoeff;
        Object& view = *Player()->MainCameraHolder();
        view.SetLocalPosition({});
        view.SetLocalAngles({-kick.x, kick.y, 0});
    }
    EmitTracers();
}

}  // namespace game
