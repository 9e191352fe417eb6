#include "ui/icon_marker.h"

namespace game {

REGISTER_CLASS(IconMarker);

void IconMarker::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_image));
}

}  // namespace game
