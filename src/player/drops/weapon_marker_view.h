#pragma once

#include <map>
#include <vector>

#include "engine/widgets/image.h"
#include "player/markers/marker_view.h"
#include "player/weapons/weapon_type_icon.h"
#include "weapons/weapon_id.h"

namespace game {

class CanvasGroup;
class WeaponParameters;

// The marker over a dropped weapon: its icon, and an arrow when the player is near enough to take it.
class WeaponMarkerView : public MarkerView {
public:
    int GetPoolSize() const override { return 10; }
    void SetActive(bool active) override;
    void SetScreenPosition(Vector3 point) override;
    void SetObjectDistance(float distance) override;

    void SetArrowEnabled(bool value);
    // Shows whether the weapon can be taken now.
    void SetHighlighted(bool value);
    void SetWeaponParameters(const WeaponParameters& weapon);
    // Shows the icon of a kind of weapons. KeyNotFoundException when there is none.
    void SetWeaponType(WeaponType type);
    // The marker fades in from that time on.
    void SetDropTime(float time) { dropTime = time; }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    std::vector<WeaponTypeIcon> _icons;
    Ref<Image> _iconImage;
    Ref<Image> _arrowImage;
    Colour _colorHighlighted = Colour::White;
    Colour _colorDefault = Colour::White;

    std::map<WeaponType, Ref<Sprite>> iconsByWeaponType;
    Ref<CanvasGroup> opacityGroup;
    float dropTime = 0;
    // The weapon that was set last.
    WeaponId shownWeaponId{};
    WeaponType shownWeaponType = WeaponType::None;
    bool highlighted = false;
};

}  // namespace game
