#include "player/grenades/grenade_manager_settings.h"

#include "engine/animation/state_machine.h"
#include "engine/objects/object.h"
#include "engine/render/material.h"

namespace game {

REGISTER_CLASS(GrenadeManagerSettings);

void GrenadeManagerSettings::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_poolSize));
    visit(FIELD(_animatorController));
    visit(FIELD(_prefab));
    visit(FIELD(_decalsParameters));
    visit(FIELD(_earRingingEvent));
    visit(FIELD(_durableEarRingingEvent));
}

}  // namespace game
