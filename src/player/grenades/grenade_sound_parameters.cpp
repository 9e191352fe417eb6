/*
 * Registers the class of grenade sounds and shows its fields to a visitor, those of the base class
 * first.
 */
#include "player/grenades/grenade_sound_parameters.h"

namespace game {

REGISTER_CLASS(GrenadeSoundParameters);

void GrenadeSoundParameters::VisitFields(FieldVisitor& visit) {
    WeaponSoundParameters::VisitFields(visit);
    visit(FIELD(_explosionSoundEvent));
    visit(FIELD(_fpsDropSoundEvent));
    visit(FIELD(_tpsDropSoundEvent));
    visit(FIELD(_fpsRollingSoundEvent));
    visit(FIELD(_tpsRollingSoundEvent));
    visit(FIELD(_earRingingType));
    visit(FIELD(_earRingingDistance));
    visit(FIELD(_earRingingDurationCurve));
}

}  // namespace game
