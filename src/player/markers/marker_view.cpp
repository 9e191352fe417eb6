/*
 * Reads a marker's opacity and size from two curves over its distance: 50 metres looks both up at
 * 0.5.
 */
#include "player/markers/marker_view.h"

namespace game {

void MarkerView::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(AlphaDistancingCurve));
    visit(FIELD(SizeDistancingCutve));
}

void MarkerView::SetObjectDistance(float distance) {
    DistanceAlpha = AlphaDistancingCurve(distance / 100);
    DistanceSize = SizeDistancingCutve(distance / 100);
}

}  // namespace game
