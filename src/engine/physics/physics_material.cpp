#include "engine/physics/physics_material.h"

namespace game {

REGISTER_CLASS(PhysicsMaterial);

void PhysicsMaterial::VisitFields(FieldVisitor& visit) {
    Asset::VisitFields(visit);
    visit(FIELD(_friction));
    visit(FIELD(_bounciness));
}

}  // namespace game
