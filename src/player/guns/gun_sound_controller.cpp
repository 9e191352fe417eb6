#include "player/guns/gun_sound_controller.h"

#include "matchdata/sound_parameter_names.h"
#include "player/guns/gun_sound_parameters.h"
#include "player/weapons/weapon_assets.h"

namespace game {

REGISTER_CLASS(GunSoundController);

void GunSoundController::HeldSound::Start(const SoundEvent& event, const char* stopParameterName,
                                          const SoundPlace* place) {
    instance = event.Make();
    stopParameter = event.ParameterIndex(stopParameterName);
    if (place) instance.SetPlace(*place);
    instance.Start();
}

void GunSoundController::HeldSound::End() {
    instance.SetParameter(stopParameter, 1);
    instance.Release();
    instance = {};
}

void GunSoundController::PreInitialize(const WeaponAssets& assets) {
    WeaponSoundController::PreInitialize(assets);
    const auto& parameters = dynamic_cast<const GunSoundParameters&>(*assets.SoundParameters);
    isSingleShot = parameters.IsFpsSingleShot();
    fpsShot = SoundEventUtil::Find(parameters.FpsShotEvent());
    tpsShot = SoundEventUtil::Find(parameters.TpsShotEvent());
    fpsScope = SoundEventUtil::Find(parameters.FpsScopeEvent());
    tpsScope = SoundEventUtil::Find(parameters.TpsScopeEvent());
    shells = SoundEventUtil::Find(parameters.ShellsEvent());
    criticalAmmoParameter = fpsShot.ParameterIndex("critical_ammo");
    teamEnemyParameter = tpsShot.ParameterIndex(SoundParameterNames::TeamEnemy);
}

void GunSoundController::OnViewModeSet(ViewMode mode) {
    StopShooting();
    StopScopeMode();
    WeaponSoundController::OnViewModeSet(mode);
}

void GunSoundController::OnReturnToPool() {
    StopShooting();
    StopScopeMode();
    WeaponSoundController::OnReturnToPool();
}

void GunSoundController::OnRemoved() {
    StopShooting();
    StopScopeMode();
    WeaponSoundController::OnRemoved();
}

void GunSoundController::PlayShot(SoundInstance shot, float time) {
    shot.Follow(lastShot, time - lastShotTime);
    shot.Start();
    shot.Release();
    lastShot = std::move(shot);
    lastShotTime = time;
}

void GunSoundController::PlayShooting(bool criticalAmmo, float time) {
    const float critical = criticalAmmo ? 1 : 0;
    if (shotSound) {
        if (IsFpsViewMode()) shotSound.instance.SetParameter(criticalAmmoParameter, critical);
    } else if (IsFpsViewMode()) {
        if (isSingleShot) {
            SoundInstance shot = fpsShot.Make();
            shot.SetParameter(criticalAmmoParameter, critical);
            return PlayShot(std::move(shot), time);
        }
        shotSound.Start(fpsShot, "stop_burst");
        shotSound.instance.SetParameter(criticalAmmoParameter, critical);
        shellsSound.Start(shells, "stop_burst");
    } else if (tpsShot && !IsOutOfRange()) {
        const SoundPlace place = GetOwnerPlace();
        const float teamEnemy = GetTeammateValue();
        if (isSingleShot) {
            SoundInstance shot = tpsShot.Make();
            shot.SetPlace(place);
            shot.SetParameter(teamEnemyParameter, teamEnemy);
            return PlayShot(std::move(shot), time);
        }
        shotSound.Start(tpsShot, "stop_burst", &place);
        shotSound.instance.SetParameter(teamEnemyParameter, teamEnemy);
    }
}

void GunSoundController::StopShooting() {
    shotSound.End();
    shellsSound.End();
}

void GunSoundController::PlayScopeMode() {
    if (isScopeActive) return;
    isScopeActive = true;
    if (IsFpsViewMode()) {
        scopeSound.Start(fpsScope, "scope_stop");
    } else if (!IsOutOfRange()) {
        const SoundPlace place = GetOwnerPlace();
        scopeSound.Start(tpsScope, "scope_stop", &place);
    }
}

void GunSoundController::StopScopeMode() {
    if (!isScopeActive) return;
    isScopeActive = false;
    // The end of the sound comes from where the holder is by now.
    if (scopeSound && HasPlayer() && !IsFpsViewMode()) scopeSound.instance.SetPlace(GetOwnerPlace());
    scopeSound.End();
}

}  // namespace game
