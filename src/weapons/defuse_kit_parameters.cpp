#include "weapons/defuse_kit_parameters.h"

namespace game {

REGISTER_CLASS(DefuseKitParameters);

void DefuseKitParameters::VisitFields(FieldVisitor& visit) {
    WeaponParameters::VisitFields(visit);
    visit(FIELD(_defuseDistance));
    visit(FIELD(_defuseDuration));
}

}  // namespace game
