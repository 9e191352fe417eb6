#include "player/drops/weapon_drop_parameters.h"

#include "engine/physics/physics_material.h"
#include "engine/sound/sound_clip.h"

namespace game {

REGISTER_CLASS(WeaponDropParameters);

void WeaponDropParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_force));
    visit(FIELD(_material));
    visit(FIELD(_dropCollisionClip));
    visit(FIELD(_takeClip));
    visit(FIELD(_dropCollisionEvent));
    visit(FIELD(_takeEvent));
}

}  // namespace game
