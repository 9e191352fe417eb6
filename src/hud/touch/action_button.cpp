#include "hud/touch/action_button.h"

#include "player/player_controller.h"
#include "player/weaponry_controller.h"

namespace game {

REGISTER_CLASS(ActionButton);

void ActionButton::UpdateView(PlayerController& player) {
    if (!player.IsMine()) return;
    const Ref<KitController>& kit = player.WeaponryController()->CurrentKit();
    const bool isAble = kit && kit->CanPerformAction();
    if (isAble != IsActive()) SetShown(isAble);
    if (isAble) ShowIcon(kit->WeaponType());
}

}  // namespace game
