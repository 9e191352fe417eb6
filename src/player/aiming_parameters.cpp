/*
 * Passes aiming parameters one by one to a visitor, in the order written here. It checks no value
 * itself, so ranges are left to whoever uses them.
 */
#include "player/aiming_parameters.h"

namespace game {

void AimingParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(FPSOffsetStand));
    visit(FIELD(FPSOffsetCrouch));
    visit(FIELD(FPSOffsetCurveStandToCrouch));
    visit(FIELD(FPSOffsetCurveCrouchToStand));
    visit(FIELD(fpsAdditiveOffsetOnLand));
    visit(FIELD(weaponPHTCurve));
    visit(FIELD(weaponPHTDuration));
    visit(FIELD(defaultHeadRotation));
    visit(FIELD(headOffset));
    visit(FIELD(verticalClamp));
    visit(FIELD(horizontalClamp));
}

}  // namespace game
