#include "player/weapons/weapon_material.h"

#include "engine/render/material.h"

namespace game {

REGISTER_CLASS(WeaponMaterial);

void WeaponMaterial::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_mainMaterial));
}

}  // namespace game
