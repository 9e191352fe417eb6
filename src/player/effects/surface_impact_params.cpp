#include "player/effects/surface_impact_params.h"

#include "engine/graphics/sprite.h"
#include "engine/render/particle_system.h"

namespace game {

REGISTER_CLASS(SurfaceImpactParams);

void BulletImpactParam::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_surfaceTypes));
    visit(FIELD(_particles));
    visit(FIELD(_decals));
    visit(FIELD(_size));
}

void KnifeHitImpactParam::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_decals));
    visit(FIELD(_size));
}

void SurfaceImpactParams::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_effectDetails));
    visit(FIELD(_decalsParameters));
    visit(FIELD(_bulletImpactParams));
    visit(FIELD(_bulletImpactSoundEvent));
    visit(FIELD(_knifeHitParams));
    visit(FIELD(_knifeImpactSoundEvent));
}

}  // namespace game
