#pragma once

#include <vector>

#include "engine/sound/sound_event.h"
#include "player/weapons/weapon_animation_event.h"
#include "player/weapons/weapon_component.h"

namespace game {

// The sounds of a weapon as it is taken out and handled. Whoever looks through its holder's eyes hears them
// everywhere the same; all others hear them from where the holder stands, if that is near.
class WeaponSoundController : public Inventory::Controller {
public:
    // EventNotFoundException when a sound is in no loaded bank.
    void PreInitialize(const WeaponAssets& assets) override;
    void SetAsPrimary() override;
    // Who begins a life is given several weapons in one frame: what isn't kept in hand isn't heard.
    void SetAsSecondary() override;

    // Silence when the weapon has no sound for it.
    void PlayAnimationEventSound(WeaponAnimationEventType type);

    // What the weapon's sounds, impacts and tracers say of its holder: 0 for one of the local player's team,
    // else 1. An exception while nobody holds it.
    float GetTeammateValue() const;

protected:
    // Where the holder stands; with a warning the middle of the world when nobody holds it.
    SoundPlace GetOwnerPlace() const;
    // Whether the player is farther from the camera than so many metres. The weapon of somebody out of sight may
    // be anywhere.
    bool IsFartherThan(float metres) const;

private:
    // Too far away to hear what hands do.
    bool IsOutOfRange() const { return IsFartherThan(20); }

    struct EventSound {
        WeaponAnimationEventType type;
        SoundEvent fps;
        SoundEvent tps;
        int teamEnemy;
    };
    std::vector<EventSound> eventSounds;
    SoundEvent fpsDeploySound;
    SoundEvent tpsDeploySound;
    SoundInstance deploying;
    int deployFrame = 0;
};

class KnifeSoundController : public WeaponSoundController {};

// The sounds of a grenade in the hand.
class GrenadeSoundController : public WeaponSoundController {};

}  // namespace game
