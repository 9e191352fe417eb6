#pragma once

#include "engine/assets/asset.h"
#include "player/weapons/hit_sound.h"
#include "player/weapons/weapon_animation_event.h"

namespace game {

// The sounds of one moment of an animation, for the holder and for everybody else.
class WeaponEventSound {
public:
    WeaponAnimationEventType EventType() const { return _eventType; }
    const std::string& FpsSoundEvent() const { return _fpsSoundEvent; }
    const std::string& TpsSoundEvent() const { return _tpsSoundEvent; }

    void VisitFields(FieldVisitor& visit);

private:
    WeaponAnimationEventType _eventType{};
    std::string _fpsSoundEvent;
    std::string _tpsSoundEvent;
};

// What is heard of a weapon: paths of sound events. An empty one is silence.
class WeaponSoundParameters : public Asset {
public:
    // The sounds of moments. Of several for one moment the last counts.
    const std::vector<WeaponEventSound>& EventSounds() const { return _eventSounds; }
    const std::string& FpsDeploySoundEvent() const { return _fpsDeploySoundEvent; }
    const std::string& TpsDeploySoundEvent() const { return _tpsDeploySoundEvent; }
    // Whether the weapon's hits have sounds of their own.
    bool HitSoundsEnabled() const { return _hitSoundsEnabled; }
    const HitSound& FpsHitSound() const { return _fpsHitSound; }
    const HitSound& TpsHitSound() const { return _tpsHitSound; }
    // How far hits are heard from outside, in metres; then the same for the impact on walls.
    float TpsHitSoundDistance() const { return _tpsHitSoundDistance; }
    // The sound on walls; empty for the usual one.
    const std::string& ImpactSound() const { return _impactSound; }
    float ImpactSoundDistance() const { return _impactSoundDistance; }

    void VisitFields(FieldVisitor& visit) override;

private:
    std::vector<WeaponEventSound> _eventSounds;
    std::string _fpsDeploySoundEvent;
    std::string _tpsDeploySoundEvent;
    bool _hitSoundsEnabled = false;
    HitSound _fpsHitSound;
    HitSound _tpsHitSound;
    float _tpsHitSoundDistance = 0;
    std::string _impactSound;
    float _impactSoundDistance = 0;
};

class KnifeSoundParameters : public WeaponSoundParameters {};

}  // namespace game
