#pragma once

#include "engine/objects/fields.h"
#include "engine/sound/sound_event.h"

namespace game {

// Paths of events. All three have the same parameters, in the same order.
struct FootstepSoundEvents {
    std::string FootstepEvent;
    std::string JumpEvent;
    std::string LandEvent;

    void VisitFields(FieldVisitor& visit);
};

// The sounds of a player's footsteps: with a position for those who see them from outside, without one for
// whoever looks through their eyes. Surface values are those of SurfaceSoundMap.
class FootstepSoundPlayer {
public:
    FootstepSoundPlayer() = default;
    // EventNotFoundException when a sound is in no loaded bank.
    explicit FootstepSoundPlayer(const FootstepSoundEvents& events);

    void PlayFootstep(float surfaceValue) const;
    void PlayFootstep(Vector3 position, float surfaceValue, bool teammate) const;
    void PlayJump() const;
    void PlayJump(Vector3 position, bool teammate) const;
    void PlayLand(float surfaceValue) const;
    void PlayLand(Vector3 position, float surfaceValue, bool teammate) const;

private:
    SoundEvent footstep;
    SoundEvent jump;
    SoundEvent land;
    int footstepSurfaceType = 0;
    // A landing's too.
    int jumpSurfaceType = 0;
    int teamEnemy = 0;
};

}  // namespace game
