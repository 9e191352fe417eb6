#include "weapons/damage_values.h"

#include "engine/text/format_text.h"

namespace game {

void DamageValues::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_headDamage));
    visit(FIELD(_chestAndArmsDamage));
    visit(FIELD(_stomachDamage));
    visit(FIELD(_legsDamage));
    visit(FIELD(_distanceDamageMult));
}

std::string DamageValues::ToString() const {
    return FormatText("{0}: {1}, {2}: {3}, {4}: {5}, {6}: {7}", "HeadDamage", _headDamage,
                      "ChestAndArmsDamage", _chestAndArmsDamage, "StomachDamage", _stomachDamage,
                      "LegsDamage", _legsDamage);
}

}  // namespace game
