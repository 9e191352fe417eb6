#include "player/effects/muzzle_flash_params.h"

#include "engine/render/particle_system.h"

namespace game {

REGISTER_CLASS(MuzzleFlashParams);

void MuzzleFlashParam::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_type));
    visit(FIELD(_particles));
}

void MuzzleFlashParams::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_effectDetails));
    visit(FIELD(_params));
}

}  // namespace game
