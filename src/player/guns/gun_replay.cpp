#include <algorithm>

#include "player/aim/aim_controller.h"
#include "player/animation/mecanim_controller.h"
#include "player/guns/gun_controller.h"
#include "player/guns/gun_sound_controller.h"
#include "player/occlusion/player_occlusion_controller.h"
#include "player/player_controller.h"
#include "player/weapons/weapon_animation_controller.h"

namespace game {

namespace {

// Shots that arrive while so many newer ones wait are never seen.
constexpr size_t MostReceivedShots = 10;

}  // namespace

std::shared_ptr<WeaponSnapshot> GunController::GetSnapshot() {
    snapshot->magazineCapacity = magazineAmmo;
    snapshot->capacity = Capacity();
    snapshot->gunState = gunState.current;
    snapshot->gunStateTime = gunState.changeTime;
    snapshot->aimingState = aimingState.current;
    snapshot->aimingStateTime = aimingState.changeTime;
    snapshot->shotsEvents.assign(pendingShots.begin(), pendingShots.end());
    snapshot->Events = AnimationController()->GetSyncEvets();
    pendingShots.clear();
    return snapshot;
}

void GunController::SetSnapshot(const std::shared_ptr<WeaponSnapshot>& received) {
    WeaponController::SetSnapshot(received);
    const auto& gun = dynamic_cast<const GunSnapshot&>(*received);
    magazineAmmo = gun.magazineCapacity;
    SetCapacity(gun.capacity);
    gunState.current = gun.gunState;
    gunState.changeTime = gun.gunStateTime;
    aimingState.current = gun.aimingState;
    aimingState.changeTime = gun.aimingStateTime;
    StoreReceivedShots(gun.shotsEvents);
    AnimationController()->SetSyncEvents(gun.Events);

    // Flashes and tracers leave the muzzle, which stands where it belongs once the body is turned to its aim.
    const AimController& aim = *Player()->AimController();
    const bool isFps = IsFpsViewMode();
    const bool isTurned =
        isFps ? aim.IsSpineFPSRotationApplied(LocalTime()) : aim.IsSpineTPSotationApplied(LocalTime());
    if (isTurned || !Player()->PlayerOcclusionController()->IsVisible()) {
        Replay();
    } else {
        (isFps ? pendingFpsRotationAction : pendingTpsRotationAction) = [this] { Replay(); };
    }
}

void GunController::StoreReceivedShots(
    const std::vector<std::shared_ptr<const ShotsEventMessage>>& incoming) {
    if (incoming.empty() || std::ranges::find(receivedShots, incoming.front()) != receivedShots.end()) return;
    receivedShots.insert(receivedShots.end(), incoming.begin(), incoming.end());
    if (receivedShots.size() > MostReceivedShots)
        receivedShots.erase(receivedShots.begin(), receivedShots.end() - MostReceivedShots);
}

void GunController::Replay() {
    AnimationController()->HandleSyncEvents(LocalTime());

    float lastShotTime = lastPlayedShotTime;
    bool hasFired = false;
    for (const auto& event : receivedShots) {
        if (!(event->time > lastPlayedShotTime && event->time < LocalTime())) continue;
        for (const ShotMessage& shot : event->shots) {
            ++shotId;
            recoil->ApplyMessage(shot.recoil);
            ShowShot(shot.start, shot.end, shot.surfaceHits);
        }
        lastShotTime = event->time;
        hasFired = true;
    }
    if (hasFired) {
        lastPlayedShotTime = timeFired = lastShotTime;
        isShooting = true;
        // Once, however many shots have come together.
        ShowFiring();
        PlayShotSound();
        Mecanim()->SetWeaponNO(int(WeaponId()));
        Mecanim()->SetShooting();
    } else if (isShooting) {
        isShooting = false;
        soundController->StopShooting();
    }

    UpdateAccuracy();
    UpdateAiming(false);
    UpdateCameraRecoil();
}

}  // namespace game
