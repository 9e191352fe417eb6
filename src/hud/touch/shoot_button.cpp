/*
 * Gives the button the icon for the type of the current weapon, or for None with empty hands.
 */
#include "hud/touch/shoot_button.h"

#include "player/player_controller.h"
#include "player/weaponry_controller.h"

namespace game {

REGISTER_CLASS(ShootButton);

void ShootButton::UpdateView(PlayerController& player) {
    const Ref<WeaponController>& weapon = player.WeaponryController()->CurrentWeapon();
    ShowIcon(weapon ? weapon->WeaponType() : WeaponType::None);
}

}  // namespace game
