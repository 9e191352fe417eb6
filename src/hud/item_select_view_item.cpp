#include "hud/item_select_view_item.h"

#include <algorithm>

#include "core/world/component_extensions.h"
#include "engine/objects/loop.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "player/guns/gun_controller.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(ItemSelectViewItem);

void ItemSelectViewItem::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_weaponImage));
    visit(FIELD(_magazineAmmo));
    visit(FIELD(_slashAmmo));
    visit(FIELD(_restAmmo));
    visit(FIELD(_quantity));
    visit(FIELD(_headerGO));
    visit(FIELD(_backgroundCanvasGroup));
    visit(FIELD(_fadeInCurve));
    visit(FIELD(_fadeInDuration));
}

void ItemSelectViewItem::SetWeapon(const Ref<WeaponController>& weapon) {
    const bool isGun = weapon && weapon->WeaponType() == WeaponType::Gun;
    _quantity->SetEnabled(false);
    for (const Ref<Text>& text : {_magazineAmmo, _slashAmmo, _restAmmo}) text->SetEnabled(isGun);
    _weaponImage->SetEnabled(bool(weapon));
    if (!weapon) return;
    _weaponImage->SetSprite(weapon->WeaponParameters()->Sprites().Icon());
    if (!isGun) return;
    const auto& gun = static_cast<const GunController&>(*weapon);
    _magazineAmmo->SetText(std::to_string(gun.MagazineCapacity()));
    _restAmmo->SetText(std::to_string(gun.Capacity()));
}

void ItemSelectViewItem::SetSelected(bool selected) {
    _headerGO->SetActive(selected);
    targetAlpha = selected ? 1 : 0.7f;
}

void ItemSelectViewItem::FadeIn() {
    GetRequiredComponent<CanvasGroup>(*this)->SetAlpha(0);
    _backgroundCanvasGroup->SetAlpha(0);
    fadeStartTime = Time::Now();
}

void ItemSelectViewItem::OnFrame() {
    const float passed = Time::Now() - fadeStartTime;
    const float alpha = passed < _fadeInDuration ? _fadeInCurve(passed / _fadeInDuration) : 1;
    _backgroundCanvasGroup->SetAlpha(alpha);
    GetRequiredComponent<CanvasGroup>(*this)->SetAlpha(std::min(targetAlpha, alpha));
}

}  // namespace game
