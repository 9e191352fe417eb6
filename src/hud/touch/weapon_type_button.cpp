#include "hud/touch/weapon_type_button.h"

#include "engine/widgets/image.h"

namespace game {

void WeaponTypeButton::VisitFields(FieldVisitor& visit) {
    HudButton::VisitFields(visit);
    visit(FIELD(_icons));
    visit(FIELD(_iconImage));
}

void WeaponTypeButton::OnCreate() {
    HudButton::OnCreate();
    iconsByType = WeaponTypeIcon::MakeTable(_icons);
}

void WeaponTypeButton::ShowIcon(WeaponType type) {
    if (type == shownWeaponType) return;
    shownWeaponType = type;
    const auto found = iconsByType.find(type);
    const Ref<Sprite> icon = found == iconsByType.end() ? nullptr : found->second;
    _iconImage->SetSprite(icon);
    // Without a picture it would be a plain area.
    _iconImage->SetEnabled(bool(icon));
}

}  // namespace game
