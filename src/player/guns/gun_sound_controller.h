#pragma once

#include "player/weapons/weapon_sound_controller.h"

namespace game {

// The sounds of a gun: also its shots, the cartridges that fall, and its sight. A shot either has a sound of
// its own, or a burst one that lasts from the first shot until StopShooting.
class GunSoundController : public WeaponSoundController {
public:
    void PreInitialize(const WeaponAssets& assets) override;
    void OnViewModeSet(ViewMode mode) override;
    void OnReturnToPool() override;
    void OnRemoved() override;

    // Plays the sound of a shot, fired at that second; called once for each. In first person one can hear that
    // the magazine is nearly empty.
    void PlayShooting(bool criticalAmmo, float time);
    void StopShooting();
    // As often as one likes: only the first call after a stop counts.
    void PlayScopeMode();
    void StopScopeMode();

private:
    // A sound that plays until its parameter ends it.
    struct HeldSound {
        SoundInstance instance;
        int stopParameter = 0;

        explicit operator bool() const { return bool(instance); }
        void Start(const SoundEvent& event, const char* stopParameterName, const SoundPlace* place = nullptr);
        void End();
    };

    void PlayShot(SoundInstance shot, float time);
    // Shots are heard from farther away than what hands do.
    bool IsOutOfRange() const { return IsFartherThan(60); }

    SoundEvent fpsShot;
    SoundEvent tpsShot;
    SoundEvent fpsScope;
    SoundEvent tpsScope;
    SoundEvent shells;
    int criticalAmmoParameter = 0;
    int teamEnemyParameter = 0;
    bool isSingleShot = false;

    SoundInstance lastShot;
    float lastShotTime = 0;
    HeldSound shotSound;
    HeldSound shellsSound;
    HeldSound scopeSound;
    bool isScopeActive = false;
};

}  // namespace game
