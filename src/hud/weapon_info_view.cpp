#include "hud/weapon_info_view.h"

#include "core/world/component_extensions.h"
#include "engine/widgets/image.h"
#include "hud/ammo_view.h"
#include "hud/touch/item_select_area.h"
#include "inventory/inventory_manager.h"
#include "player/guns/gun_controller.h"
#include "player/player_controller.h"
#include "player/weaponry_controller.h"

namespace game {

REGISTER_CLASS(WeaponInfoView);

void WeaponInfoView::VisitFields(FieldVisitor& visit) {
    HudComponentView::VisitFields(visit);
    visit(FIELD(_weaponImage));
    visit(FIELD(_ammoView));
    visit(FIELD(_selectedAlpha));
    visit(FIELD(_unselectedAlpha));
}

void WeaponInfoView::OnCreate() {
    itemSelectArea = GetRequiredComponent<ItemSelectArea>(*this);
    UpdateAlpha();
}

void WeaponInfoView::SetPlayerController(const Ref<PlayerController>& player) {
    if (!player) HideWeapon();
    weaponController = nullptr;
}

void WeaponInfoView::UpdateView(PlayerController& player) {
    const WeaponryController& weaponry = *player.WeaponryController();
    const Ref<WeaponController>& current = weaponry.CurrentWeapon();
    if (!current) return HideWeapon();
    // A weapon may come back from its pool while the view is empty.
    if (current == weaponController && _weaponImage->IsEnabled()) {
        SetSelected(true);
        return UpdateAmmo();
    }
    if (current->SlotIndex() < WeaponSlot::Grenades) return ShowWeapon(current, true);
    const Ref<WeaponController>& kept = weaponry.IsSlotFree(slotIndex)
                                            ? weaponry.GetPrimaryWeaponController()
                                            : weaponry.GetWeaponController(slotIndex);
    if (!kept) return HideWeapon();
    ShowWeapon(kept, false);
}

void WeaponInfoView::ShowWeapon(const Ref<WeaponController>& weapon, bool selected) {
    weaponController = weapon;
    _weaponImage->SetSprite(weapon->WeaponParameters()->Sprites().Line());
    _weaponImage->SetEnabled(true);
    slotIndex = weapon->SlotIndex();
    SetSelected(selected);
    UpdateAlpha();
    UpdateSkinColor();
    UpdateAmmo();
}

void WeaponInfoView::HideWeapon() {
    _weaponImage->SetEnabled(false);
    _ammoView->SetTextViewVisible(false);
    slotIndex = 0;
}

void WeaponInfoView::SetSelected(bool selected) {
    if (selected == isSelected) return;
    isSelected = selected;
    itemSelectArea->DefaultSelectedSlotIndex = selected ? 0 : weaponController->SlotIndex();
    UpdateAlpha();
}

void WeaponInfoView::UpdateAlpha() {
    Colour colour = _weaponImage->GetColour();
    colour.a = isSelected ? _selectedAlpha : _unselectedAlpha;
    _weaponImage->SetColour(colour);
}

void WeaponInfoView::UpdateSkinColor() {
    const int32_t skin = int32_t(weaponController->SkinId());
    if (skin != 0 && InventoryManager::Instance()->GetSkinValue(skin) >= SkinValue::Rare) {
        _weaponImage->SetColour(InventoryManager::Instance()->GetItemColor(skin));
    } else {
        _weaponImage->SetColour({1, 1, 1, _weaponImage->GetColour().a});
    }
}

void WeaponInfoView::UpdateAmmo() {
    const bool isGun = weaponController && weaponController->WeaponType() == WeaponType::Gun;
    _ammoView->SetTextViewVisible(isGun);
    if (!isGun) return;
    const auto& gun = static_cast<const GunController&>(*weaponController);
    _ammoView->SetCurMagazineAmmo(gun.MagazineCapacity());
    _ammoView->SetRestAmmoAmount(gun.Capacity());
    _ammoView->SetCriticalMagazineAmmo(gun.IsCriticalMagazineAmmo());
}

}  // namespace game
