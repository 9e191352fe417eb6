#pragma once

#include "engine/sound/sound_event.h"
#include "player/weapons/hit_sound.h"

namespace game {

// The sound of a hit on a player: with a position for those who see them from outside, without one for
// whoever looks through their eyes, who also hears how bad it was.
class HitSoundPlayer {
public:
    HitSoundPlayer() = default;
    // EventNotFoundException when a sound is in no loaded bank. Beyond the distance to the camera, in metres,
    // it isn't heard; that is for the caller to see to.
    explicit HitSoundPlayer(const HitSound& hitSound, float maxDistance = 0);

    void Play(bool headshot, bool helmet, int damage) const;
    void Play(Vector3 position, bool headshot, bool helmet) const;
    float MaxDistance() const { return maxDistance; }

private:
    SoundEvent headshotSound;
    SoundEvent bodySound;
    int helmetParameter = 0;
    int headshotDamage = 0;
    int bodyDamage = 0;
    float maxDistance = 0;
};

}  // namespace game
