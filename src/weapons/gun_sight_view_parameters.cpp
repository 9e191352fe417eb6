#include "weapons/gun_sight_view_parameters.h"

namespace game {

void GunSightViewParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_aimingStartDuration));
    visit(FIELD(_aimingEndDuration));
    visit(FIELD(_cameraNrearedTR));
    visit(FIELD(_cameraNrearedTRClassic));
    visit(FIELD(_cameraTRNearingCurve));
    visit(FIELD(_cameraFOVNearingCurve));
    visit(FIELD(_defaultFOV));
    visit(FIELD(_aimingFOV));
    visit(FIELD(_sightDisbleNT));
    visit(FIELD(_sightEnableNT));
    visit(FIELD(_sightLenseDisbleNT));
    visit(FIELD(_sightLenseEnableNT));
    visit(FIELD(_shakeAnimationSpeedCurve));
    visit(FIELD(_shakeAnimationMultCurve));
    visit(FIELD(_xAxisShakeAnimationCurve));
    visit(FIELD(_yAxisShakeAnimationCurve));
    visit(FIELD(_rotationDeviationCurve));
    visit(FIELD(_xAxisShotAnimationCurve));
    visit(FIELD(_yAxisShotAnimationCurve));
    visit(FIELD(_zAxisShotAnimationCurve));
    visit(FIELD(_transitionOffset));
    visit(FIELD(_transitionDuration));
}

}  // namespace game
