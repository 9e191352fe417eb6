#include "player/drops/weapon_marker_view.h"

#include "core/world/component_extensions.h"
#include "engine/objects/loop.h"
#include "engine/widgets/canvas.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(WeaponMarkerView);

namespace {

constexpr float fadeInDuration = 0.8f;

}  // namespace

void WeaponMarkerView::VisitFields(FieldVisitor& visit) {
    MarkerView::VisitFields(visit);
    visit(FIELD(_icons));
    visit(FIELD(_iconImage));
    visit(FIELD(_arrowImage));
    visit(FIELD(_colorHighlighted));
    visit(FIELD(_colorDefault));
}

void WeaponMarkerView::OnCreate() {
    iconsByWeaponType = WeaponTypeIcon::MakeTable(_icons);
    opacityGroup = GetRequiredComponent<CanvasGroup>(*this);
}

void WeaponMarkerView::SetActive(bool active) {
    _arrowImage->SetEnabled(active);
    _iconImage->SetEnabled(active);
}

void WeaponMarkerView::SetScreenPosition(Vector3 point) {
    GetObject().SetLocalPosition({point.x, point.y, 0});
}

void WeaponMarkerView::SetObjectDistance(float distance) {
    MarkerView::SetObjectDistance(distance);
    GetObject().SetLocalScale(Vector3::One * DistanceSize);
    opacityGroup->SetAlpha(DistanceAlpha * Clamp01((Time::Now() - dropTime) / fadeInDuration));
}

void WeaponMarkerView::SetArrowEnabled(bool value) {
    _arrowImage->SetEnabled(value);
}

void WeaponMarkerView::SetHighlighted(bool value) {
    if (value == highlighted) return;
    highlighted = value;
    _iconImage->SetColour(value ? _colorHighlighted : _colorDefault);
    _arrowImage->SetColour(value ? _colorHighlighted : _colorDefault);
}

void WeaponMarkerView::SetWeaponParameters(const WeaponParameters& weapon) {
    if (weapon.Id() == shownWeaponId) return;
    shownWeaponId = weapon.Id();
    _iconImage->SetSprite(weapon.Sprites().Icon());
}

void WeaponMarkerView::SetWeaponType(WeaponType type) {
    if (type == shownWeaponType) return;
    const auto found = iconsByWeaponType.find(type);
    if (found == iconsByWeaponType.end()) throw KeyNotFoundException("No icon for this type of weapon");
    shownWeaponType = type;
    _iconImage->SetSprite(found->second);
}

}  // namespace game
