#include "player/weapons/weapon_sound_parameters.h"

namespace game {

void WeaponEventSound::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_eventType));
    visit(FIELD(_fpsSoundEvent));
    visit(FIELD(_tpsSoundEvent));
}

REGISTER_CLASS(WeaponSoundParameters);

void WeaponSoundParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_eventSounds));
    visit(FIELD(_fpsDeploySoundEvent));
    visit(FIELD(_tpsDeploySoundEvent));
    visit(FIELD(_hitSoundsEnabled));
    visit(FIELD(_fpsHitSound));
    visit(FIELD(_tpsHitSound));
    visit(FIELD(_tpsHitSoundDistance));
    visit(FIELD(_impactSound));
    visit(FIELD(_impactSoundDistance));
}

REGISTER_CLASS(KnifeSoundParameters);

}  // namespace game
