#include "player/effects/decals_parameters.h"

#include "engine/render/material.h"

namespace game {

void DecalsParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_decalsMaterial));
    visit(FIELD(_effectDetails));
}

}  // namespace game
