#include "player/sound/hit_sound_player.h"

#include "matchdata/sound_parameter_names.h"

namespace game {

HitSoundPlayer::HitSoundPlayer(const HitSound& hitSound, float maxDistance)
    : headshotSound(SoundEventUtil::Find(hitSound.HeadshotEvent())),
      bodySound(SoundEventUtil::Find(hitSound.BodyEvent())),
      helmetParameter(headshotSound.ParameterIndex("helmet")),
      headshotDamage(headshotSound.ParameterIndex("damage")),
      bodyDamage(bodySound.ParameterIndex("damage")),
      maxDistance(maxDistance) {}

void HitSoundPlayer::Play(bool headshot, bool helmet, int damage) const {
    if (headshot) {
        headshotSound.PlayOnce({{helmetParameter, helmet ? 1.0f : 0}, {headshotDamage, float(damage)}});
    } else {
        bodySound.PlayOnce({{bodyDamage, float(damage)}});
    }
}

void HitSoundPlayer::Play(Vector3 position, bool headshot, bool helmet) const {
    if (headshot) {
        headshotSound.PlayOnceAt({position}, {{helmetParameter, helmet ? 1.0f : 0}});
    } else {
        bodySound.PlayOnceAt({position});
    }
}

}  // namespace game
