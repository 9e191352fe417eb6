#include "hud/weapons/weapon_buy_button.h"

#include "engine/widgets/input.h"

namespace game {

REGISTER_CLASS(WeaponBuyButton);

void WeaponBuyButton::OnFrame() {
    if (Input::IsHeld(Key::B) && HearsKeys()) Clicked();
}

}  // namespace game
