#include "player/effects/character_impact_params.h"

#include "engine/render/particle_system.h"

namespace game {

REGISTER_CLASS(CharacterImpactParams);

void CharacterImpactParams::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_particles));
    visit(FIELD(_effectDetails));
}

}  // namespace game
