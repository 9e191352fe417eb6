#include "weapons/bomb_parameters.h"

namespace game {

REGISTER_CLASS(BombParameters);

void BombParameters::VisitFields(FieldVisitor& visit) {
    WeaponParameters::VisitFields(visit);
    visit(FIELD(_plantDuration));
    visit(FIELD(_detonationDuration));
    visit(FIELD(_damageRadius));
    visit(FIELD(_damage));
    visit(FIELD(_takeDuration));
    visit(FIELD(_damageCurve));
    visit(FIELD(_armorPenetrationCurve));
    visit(FIELD(_impulse));
    visit(FIELD(_spine2Offset));
}

}  // namespace game
