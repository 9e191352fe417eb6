#include "hud/weapons/weapon_buy_button.h"

#include "engine/widgets/input.h"

namespace game {

REGISTER_CLASS(WeaponBuyButton);

void WeaponBuyButton::OnFrame() {
    // A short press begins and ends within a long frame.
    if ((Input::IsHeld(Key::B) || Input::WentDown(Key::B)) && HearsKeys()) Clicked();
}

}  // namespace game
