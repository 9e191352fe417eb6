#pragma once

#include "engine/graphics/sprite.h"
#include "hud/touch/hud_button.h"

namespace game {

class Image;
class WeaponController;

// Looks through the sight of a gun that has one, or throws a grenade in its second way.
class AimButton : public HudButton {
public:
    // Whether the button is there for grenades. Counts from the next weapon on.
    bool IsGrenadeSecondButtonEnabled = false;

    void SetPlayerController(const Ref<PlayerController>& player) override;
    void UpdateView(PlayerController& player) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _image;
    Ref<Sprite> _aimSprite;
    Ref<Sprite> _throwGrenadeSprite;
    // The weapon that it was set up for.
    Ref<WeaponController> trackedWeapon;
};

}  // namespace game
