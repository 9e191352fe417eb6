#pragma once

#include "hud/touch/hud_button.h"
#include "player/weapons/weapon_type_icon.h"

namespace game {

class Image;

// The base of buttons whose icon tells what kind of thing they use.
class WeaponTypeButton : public HudButton {
public:
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    // Shows the icon of a kind; none for a kind that has none.
    void ShowIcon(WeaponType type);

private:
    std::vector<WeaponTypeIcon> _icons;
    Ref<Image> _iconImage;
    WeaponType shownWeaponType = WeaponType::None;
    std::map<WeaponType, Ref<Sprite>> iconsByType;
};

}  // namespace game
