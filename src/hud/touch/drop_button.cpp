/*
 * Shows the button while the weapon in hand can be dropped, and touches it only on a change. Until
 * WeaponDropManager is initialized it stays as it was.
 */
#include "hud/touch/drop_button.h"

#include "player/drops/weapon_drop_manager.h"
#include "player/player_controller.h"
#include "player/weaponry_controller.h"

namespace game {

REGISTER_CLASS(DropButton);

void DropButton::UpdateView(PlayerController& player) {
    if (!WeaponDropManager::IsInitialized()) return;
    const Ref<WeaponController>& weapon = player.WeaponryController()->CurrentWeapon();
    const bool isAble = weapon && weapon->CanBeDropped();
    if (isAble != IsActive()) SetShown(isAble);
}

}  // namespace game
