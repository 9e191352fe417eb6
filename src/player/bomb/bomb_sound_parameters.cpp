#include "player/bomb/bomb_sound_parameters.h"

namespace game {

REGISTER_CLASS(BombSoundParameters);

void BombSoundParameters::VisitFields(FieldVisitor& visit) {
    WeaponSoundParameters::VisitFields(visit);
    visit(FIELD(_beepSoundEvent));
    visit(FIELD(_defusedEvent));
    visit(FIELD(_detonatedEvent));
    visit(FIELD(FinalElementIndex));
}

}  // namespace game
