#include "weapons/gun_parameters.h"

namespace game {

void AmmunitionValues::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_magazineCapacity));
    visit(FIELD(_capacity));
}

void ShotDispertion::VisitFields(FieldVisitor& visit) {
    visit(FIELD(Sectors));
    visit(FIELD(RadiusRatio));
}

void ShotgunShellParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(ShotDispertionCircles));
}

REGISTER_CLASS(GunParameters);

void GunParameters::VisitFields(FieldVisitor& visit) {
    WeaponParameters::VisitFields(visit);
    visit(FIELD(_sightType));
    visit(FIELD(_bulletTraceType));
    visit(FIELD(_reloadType));
    visit(FIELD(_ammunitionType));
    visit(FIELD(_shotgunShellParameters));
    visit(FIELD(_scopeAimSensitivityMult));
    visit(FIELD(_ammunition));
    visit(FIELD(_damage));
    visit(FIELD(_fireRate));
    visit(FIELD(_recoilControl));
    visit(FIELD(_recoilParameters));
    visit(FIELD(_accuracyAdditiveCurve));
    visit(FIELD(_accuracyMultOnJump));
    visit(FIELD(_additiveNoAimDispertionCurve));
    visit(FIELD(_recoilMultOnCrouch));
    visit(FIELD(_accuracyMultOnCrouch));
    visit(FIELD(_recoilAimMult));
    visit(FIELD(_accuracyAimMult));
    visit(FIELD(_recoilAimMultOnCrouch));
    visit(FIELD(_accuracyAimMultOnCrouch));
    visit(FIELD(_accurateRange));
    visit(FIELD(_gunSightViewParameters));
    visit(FIELD(_armorPenetration));
    visit(FIELD(_penetrationPower));
    visit(FIELD(_reloadDuration));
    visit(FIELD(_roundInsertDuration));
    visit(FIELD(_reloadStartOffset));
    visit(FIELD(_roundInsertOffset));
    visit(FIELD(_magazineInsertTime));
    visit(FIELD(_takeDuration));
    visit(FIELD(_preReloadTime));
    visit(FIELD(_impulse));
    visit(FIELD(_muzzleFlashType));
}

int ShotgunShellParameters::BulletCount() const {
    int count = 0;
    for (const ShotDispertion& ring : ShotDispertionCircles) count += ring.Sectors;
    return count;
}

}  // namespace game
