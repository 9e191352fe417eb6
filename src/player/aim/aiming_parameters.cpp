/*
 * Shows each parameter to the visitor, and the nested curves through their own VisitFields. A
 * field added to the header must be listed here too, or no visitor reaches it and it keeps its
 * default.
 */
#include "player/aim/aiming_parameters.h"

namespace game {

void AimingParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(FPSOffsetStand));
    visit(FIELD(FPSOffsetCrouch));
    visit(FIELD(FPSOffsetCurveStandToCrouch));
    visit(FIELD(FPSOffsetCurveCrouchToStand));
    visit(FIELD(fpsAdditiveOffsetOnLand));
    visit(FIELD(generalData));
    visit(FIELD(weaponPHTCurve));
    visit(FIELD(weaponPHTDuration));
    visit(FIELD(defaultHeadRotation));
    visit(FIELD(headOffset));
    visit(FIELD(verticalClamp));
    visit(FIELD(horizontalClamp));
}

void AimingParameters::GeneralData::VisitFields(FieldVisitor& visit) {
    visit(FIELD(curve00));
    visit(FIELD(curve01));
    visit(FIELD(curve11));
}

}  // namespace game
