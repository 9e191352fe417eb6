#include "weapons/grenade_parameters.h"

#include "engine/base/error.h"

namespace game {

void ThrowParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(Offset));
    visit(FIELD(UpVectorLength));
    visit(FIELD(ThrowForce));
    visit(FIELD(AdditionalForcePerMovementVelocity));
    visit(FIELD(AdditionalForceLimit));
}

REGISTER_CLASS(GrenadeParameters);

void GrenadeParameters::VisitFields(FieldVisitor& visit) {
    WeaponParameters::VisitFields(visit);
    visit(FIELD(_takeDuration));
    visit(FIELD(_throwDuration));
    visit(FIELD(_nearThrowDuration));
    visit(FIELD(_throwByTap));
    visit(FIELD(_nearThrowParameters));
    visit(FIELD(_farThrowParameters));
    visit(FIELD(_detonationType));
    visit(FIELD(_detonationDuration));
    visit(FIELD(_damageRadius));
    visit(FIELD(_damage));
    visit(FIELD(_penetrationPower));
    visit(FIELD(_armorPenetration));
    visit(FIELD(_impulse));
    visit(FIELD(_damageCurve));
    visit(FIELD(_backToPoolDelay));
    visit(FIELD(_unlimited));
}

const game::ThrowParameters& GrenadeParameters::GetThrowParameters(ThrowType type) const {
    if (type == ThrowType::Near) return _nearThrowParameters;
    if (type == ThrowType::Far) return _farThrowParameters;
    throw ArgumentOutOfRangeException("type");
}

}  // namespace game
