/*
 * Shows the material to field visitors and registers the asset class.
 */
#include "player/arms_material.h"

#include "engine/render/material.h"

namespace game {

void ArmsMaterial::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_material));
}

REGISTER_CLASS(ArmsMaterial);

}  // namespace game
