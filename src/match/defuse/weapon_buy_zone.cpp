#include "match/defuse/weapon_buy_zone.h"

namespace game {

REGISTER_CLASS(WeaponBuyZone);

void WeaponBuyZone::VisitFields(FieldVisitor& visit) {
    BaseZone::VisitFields(visit);
    visit(FIELD(_team));
}

}  // namespace game
