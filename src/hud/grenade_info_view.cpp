#include "hud/grenade_info_view.h"

#include "core/world/component_extensions.h"
#include "engine/widgets/image.h"
#include "hud/touch/item_select_area.h"
#include "player/player_controller.h"
#include "player/weaponry_controller.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(GrenadeInfoView);

void GrenadeInfoView::VisitFields(FieldVisitor& visit) {
    HudComponentView::VisitFields(visit);
    visit(FIELD(_weaponImage));
    visit(FIELD(_backgroundImage));
    visit(FIELD(_selectedAlpha));
    visit(FIELD(_unselectedAlpha));
}

void GrenadeInfoView::OnCreate() {
    itemSelectArea = GetRequiredComponent<ItemSelectArea>(*this);
    UpdateAlpha();
}

void GrenadeInfoView::SetPlayerController(const Ref<PlayerController>& player) {
    HideGrenade();
    weaponController = nullptr;
}

void GrenadeInfoView::UpdateView(PlayerController& player) {
    const WeaponryController& weaponry = *player.WeaponryController();
    const Ref<WeaponController>& current = weaponry.CurrentWeapon();
    // A grenade may come back from its pool while the view is empty.
    const bool isShown = _weaponImage->IsEnabled();
    if (isShown && isSelected && current == weaponController) return;
    if (current && current->WeaponType() == WeaponType::Grenade) return ShowGrenade(current, true);
    const Ref<WeaponController> next = weaponry.IsSlotFree(slotIndex)
                                           ? weaponry.GetPrimaryGrenadeController()
                                           : weaponry.GetWeaponController(slotIndex);
    if (!next) return HideGrenade();
    if (!isShown || isSelected || next != weaponController) ShowGrenade(next, false);
}

void GrenadeInfoView::ShowGrenade(const Ref<WeaponController>& grenade, bool selected) {
    weaponController = grenade;
    slotIndex = grenade->SlotIndex();
    isSelected = selected;
    UpdateAlpha();
    _weaponImage->SetSprite(grenade->WeaponParameters()->Sprites().Line());
    _weaponImage->SetEnabled(true);
    _backgroundImage->SetEnabled(true);
    itemSelectArea->SetIsActive(true);
    itemSelectArea->DefaultSelectedSlotIndex = slotIndex;
}

void GrenadeInfoView::HideGrenade() {
    _weaponImage->SetEnabled(false);
    _backgroundImage->SetEnabled(false);
    itemSelectArea->SetIsActive(false);
    slotIndex = 0;
}

void GrenadeInfoView::UpdateAlpha() {
    Colour colour = _weaponImage->GetColour();
    colour.a = isSelected ? _selectedAlpha : _unselectedAlpha;
    _weaponImage->SetColour(colour);
}

}  // namespace game
