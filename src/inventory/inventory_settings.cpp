/*
 * Picks the display colour for a rarity out of the colours stored in an asset. The badge overload
 * turns away the low values and hands the rest to the skin overload.
 */
#include "inventory/inventory_settings.h"

namespace game {

REGISTER_CLASS(InventorySettings);

Colour InventorySettings::GetColor(SkinValue value) const {
    switch (value) {
        case SkinValue::Common:
            return _commonColor;
        case SkinValue::Uncommon:
            return _uncommonColor;
        case SkinValue::Rare:
            return _rareColor;
        case SkinValue::Epic:
            return _epicColor;
        case SkinValue::Legendary:
            return _legendaryColor;
        case SkinValue::Arcane:
            return _arcaneColor;
        case SkinValue::None:
            break;
    }
    // The switch has no default, so a number outside the enum ends up here too.
    return Colour::Clear;
}

Colour InventorySettings::GetColor(BadgeValue value) const {
    // The cast keeps the number, so both enums must agree from Uncommon upwards.
    return value < BadgeValue::Uncommon ? Colour::Clear : GetColor(SkinValue(value));
}

void InventorySettings::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_commonColor));
    visit(FIELD(_uncommonColor));
    visit(FIELD(_rareColor));
    visit(FIELD(_epicColor));
    visit(FIELD(_legendaryColor));
    visit(FIELD(_arcaneColor));
    visit(FIELD(_caseColor));
    visit(FIELD(_boxColor));
    visit(FIELD(_statTrackPrefab));
    visit(FIELD(_statTrackColor));
}

}  // namespace game
