#pragma once

#include "hud/hud_component_view.h"

namespace game {

class AmmoView;
class Image;
class ItemSelectArea;
class WeaponController;

// Choosing a weapon: shows the player's weapon and its rounds; on phones also the place where weapons are
// chosen. Bright while the weapon is in hand: a tap reloads it. While a grenade is in hand it is dim: a tap
// takes it back.
class WeaponInfoView : public HudComponentView {
public:
    const Ref<Image>& WeaponImage() const { return _weaponImage; }
    const Ref<game::AmmoView>& AmmoView() const { return _ammoView; }

    void SetPlayerController(const Ref<PlayerController>& player) override;
    void UpdateView(PlayerController& player) override;
    // RequiredComponentException when there is no ItemSelectArea beside it.
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void ShowWeapon(const Ref<WeaponController>& weapon, bool selected);
    void HideWeapon();
    void SetSelected(bool selected);
    void UpdateAlpha();
    void UpdateSkinColor();
    void UpdateAmmo();

    Ref<Image> _weaponImage;
    Ref<game::AmmoView> _ammoView;
    float _selectedAlpha = 1;
    float _unselectedAlpha = 0.6f;
    // The weapon that was shown last.
    Ref<WeaponController> weaponController;
    Ref<ItemSelectArea> itemSelectArea;
    // The slot of the weapon; 0 while none is shown.
    uint8_t slotIndex = 0;
    bool isSelected = false;
};

}  // namespace game
