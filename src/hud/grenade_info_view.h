#pragma once

#include "hud/hud_component_view.h"

namespace game {

class Image;
class ItemSelectArea;
class WeaponController;

// Choosing a grenade: shows the player's next one; on phones also the place where grenades are chosen. Hidden
// without grenades.
class GrenadeInfoView : public HudComponentView {
public:
    const Ref<Image>& WeaponImage() const { return _weaponImage; }

    void SetPlayerController(const Ref<PlayerController>& player) override;
    void UpdateView(PlayerController& player) override;
    // RequiredComponentException when there is no ItemSelectArea beside it.
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void ShowGrenade(const Ref<WeaponController>& grenade, bool selected);
    void HideGrenade();
    void UpdateAlpha();

    Ref<Image> _weaponImage;
    Ref<Image> _backgroundImage;
    float _selectedAlpha = 1;
    float _unselectedAlpha = 0.6f;
    // The grenade that was shown last.
    Ref<WeaponController> weaponController;
    Ref<ItemSelectArea> itemSelectArea;
    // Whether it was in hand then.
    bool isSelected = false;
    // Its slot; 0 while none is shown.
    uint8_t slotIndex = 0;
};

}  // namespace game
