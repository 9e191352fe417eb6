#include "player/effects/muzzle_flash_params.h"

#include "engine/render/particle_system.h"

namespace game {

REGISTER_CLASS(MuzzleFlashParams);

void MuzzleFlashParam::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_type));
    visit(FIELD(_particles));
}

void MuzzleFlashLightParams::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_lightColor));
    visit(FIELD(_lightIntensity));
    visit(FIELD(_lightRange));
    visit(FIELD(_offset));
}

void MuzzleFlashParams::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_effectDetails));
    visit(FIELD(_params));
    visit(FIELD(_lightParams));
}

}  // namespace game
