#include "weapons/recoil_parameters.h"

namespace game {

void RecoilParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(horizontalRange));
    visit(FIELD(verticalRange));
    visit(FIELD(xAxisDeviation));
    visit(FIELD(yAxisDeviation));
    visit(FIELD(recoilAccelerationCurve));
    visit(FIELD(fallbackDurationCurve));
    visit(FIELD(maxFallbackDuration));
    visit(FIELD(relativeDispertionCurve));
    visit(FIELD(cameraDeviationCoeff));
    visit(FIELD(maxApproachSpeed));
    visit(FIELD(recoilAccelDuration));
    visit(FIELD(recoilAccelStep));
    visit(FIELD(progressFallbackCurve));
}

}  // namespace game
