#include "weapons/knife_parameters.h"

namespace game {

void KnifeHittingParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(TriggerRayPoints));
    visit(FIELD(HitAreaHeight));
    visit(FIELD(HitAreaWidth));
    visit(FIELD(HeightMultCurve));
    visit(FIELD(WidthMultCurve));
    visit(FIELD(RayGrid));
    visit(FIELD(GridRelativeHeight));
    visit(FIELD(GridRelativeWidth));
    visit(FIELD(GridHeightLineCount));
    visit(FIELD(GridWidthLineCount));
    visit(FIELD(GridShapeCurve));
}

REGISTER_CLASS(KnifeParameters);

void KnifeParameters::VisitFields(FieldVisitor& visit) {
    WeaponParameters::VisitFields(visit);
    visit(FIELD(_hitInterval));
    visit(FIELD(_takeDuration));
    visit(FIELD(_hitImpulse));
    visit(FIELD(_hitRadius));
    visit(FIELD(_additiveHitVector3));
    visit(FIELD(_armorPenetration));
    visit(FIELD(_damage));
    visit(FIELD(_backDamage));
    visit(FIELD(_hitParameters));
}

}  // namespace game
