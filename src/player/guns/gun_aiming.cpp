#include <algorithm>

#include "engine/render/camera.h"
#include "player/animation/mecanim_controller.h"
#include "player/guns/gun_controller.h"
#include "player/guns/gun_sound_controller.h"
#include "player/player_controller.h"
#include "player/weapons/weapon_map.h"

namespace game {

namespace {

// Above 1 once the duration is over.
float Part(float elapsed, float duration) {
    return elapsed / std::max(duration, 0.001f);
}

}  // namespace

bool GunController::IsAimingCollimator() const {
    return gunParameters->SightType() == SightType::CollimatorSight &&
           aimingState.current != AimingState::NotAiming;
}

void GunController::UpdateAiming(bool allowTransitions) {
    if (gunParameters->SightType() == SightType::CollimatorSight) UpdateCollimator(allowTransitions);
    if (gunParameters->SightType() == SightType::SniperScope) UpdateScope(allowTransitions);
}

void GunController::UpdateCollimator(bool allowTransitions) {
    const GunSightViewParameters& view = gunParameters->GunSightViewParameters();
    const bool isPressed = allowTransitions && InputFlags().Aim;
    const float elapsed = LocalTime() - aimingState.changeTime;
    switch (aimingState.current) {
        case AimingState::NotAiming:
            ShowSightParts(1);
            sightViewControl->SetProgress(0, SightViewState::Default);
            if (isPressed && IsReady()) {
                aimingState.SetState(AimingState::StartingAiming, LocalTime());
                Mecanim()->SetAimingState(1);
                Mecanim()->SetAiming();
                sightViewControl->StartApproach(LocalTime());
            }
            break;
        case AimingState::StartingAiming: {
            const float progress = Part(elapsed, view.AimingStartDuration());
            HideSightParts(progress);
            sightViewControl->SetProgress(progress, SightViewState::Neared);
            if (allowTransitions && progress > 1) aimingState.SetState(AimingState::Aiming, LocalTime());
            break;
        }
        case AimingState::Aiming:
            sightViewControl->SetProgress(1, SightViewState::Neared);
            HideSightParts(1);
            if (allowTransitions && !IsReady()) {
                ResetSight();
                Mecanim()->SetAimingState(0);
            }
            if (isPressed) {
                aimingState.SetState(AimingState::FinishingAiming, LocalTime());
                sightViewControl->StartMovingAway(LocalTime());
                Mecanim()->CancelAiming();
            }
            break;
        case AimingState::FinishingAiming: {
            const float progress = Part(elapsed, view.AimingEndDuration());
            ShowSightParts(progress);
            sightViewControl->SetProgress(1 - progress, SightViewState::Default);
            if (allowTransitions && progress > 1) {
                aimingState.SetState(AimingState::NotAiming, LocalTime());
                Mecanim()->SetAimingState(0);
            }
            break;
        }
        case AimingState::AimingReload:
            break;
    }
}

void GunController::UpdateScope(bool allowTransitions) {
    const bool isPressed = allowTransitions && InputFlags().Aim;
    const bool isFresh = LocalTime() - timeFired < shotInterval;
    switch (aimingState.current) {
        case AimingState::NotAiming:
        case AimingState::AimingReload: {
            const bool isWanted =
                aimingState.current == AimingState::NotAiming ? isPressed : allowTransitions;
            const bool begins = isWanted && IsReady() && !isFresh;
            if (begins) aimingState.SetState(AimingState::Aiming, LocalTime());
            // The scope covers the screen from this frame on.
            SetScopeView(begins);
            break;
        }
        case AimingState::Aiming: {
            // The M110 stays at the eye while it fires.
            const bool mustLeave = (isFresh && WeaponId() != game::WeaponId::M110) || !IsReady();
            if (isPressed) aimingState.SetState(AimingState::NotAiming, LocalTime());
            // The scope comes back by itself, also when it was to be taken away in just this moment.
            if (mustLeave) aimingState.SetState(AimingState::AimingReload, LocalTime());
            SetScopeView(!isPressed && !mustLeave);
            break;
        }
        case AimingState::StartingAiming:
        case AimingState::FinishingAiming:
            break;
    }
}

void GunController::ResetSight() {
    if (gunParameters->SightType() == SightType::Default) return;
    aimingState.SetState(AimingState::NotAiming, LocalTime());
    if (gunParameters->SightType() != SightType::CollimatorSight) return;
    ShowPart(WeaponPartId::SightLense, true);
    ShowPart(WeaponPartId::SightReticle, false);
    ShowPart(WeaponPartId::Sight, true);
}

void GunController::HideSightParts(float progress) {
    const GunSightViewParameters& view = gunParameters->GunSightViewParameters();
    if (progress > view.SightDisbleNt()) ShowPart(WeaponPartId::Sight, false);
    if (progress > view.SightLenseDisbleNt()) ShowPart(WeaponPartId::SightLense, false);
    soundController->PlayScopeMode();
}

void GunController::ShowSightParts(float progress) {
    const GunSightViewParameters& view = gunParameters->GunSightViewParameters();
    if (progress > view.SightEnableNt()) ShowPart(WeaponPartId::Sight, true);
    if (progress > view.SightLenseEnableNt()) ShowPart(WeaponPartId::SightLense, true);
    soundController->StopScopeMode();
}

void GunController::ShowPart(WeaponPartId id, bool visible) {
    if (const Ref<Object> part = WeaponMap()->GetWeaponPart(id)) part->SetActive(visible);
}

void GunController::SetScopeView(bool on) {
    // Behind a scope there are no arms.
    if (const Ref<Camera>& arms = Player()->FpsCamera()) arms->SetEnabled(!on);
    if (on) {
        soundController->PlayScopeMode();
    } else {
        soundController->StopScopeMode();
    }
}

}  // namespace game
