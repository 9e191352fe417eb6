#include "player/guns/gun_sound_parameters.h"

namespace game {

REGISTER_CLASS(GunSoundParameters);

void GunSoundParameters::VisitFields(FieldVisitor& visit) {
    WeaponSoundParameters::VisitFields(visit);
    visit(FIELD(_fpsShotEvent));
    visit(FIELD(_tpsShotEvent));
    visit(FIELD(_fpsScopeEvent));
    visit(FIELD(_tpsScopeEvent));
    visit(FIELD(_shellsEvent));
    visit(FIELD(_isFpsSingleShot));
}

}  // namespace game
