#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(WeaponParameters);

void WeaponParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_id));
    visit(FIELD(_displayName));
    visit(FIELD(_weaponTeam));
}

}  // namespace game
