#pragma once

#include "hud/touch/weapon_type_button.h"

namespace game {

// The fire button: fires, strikes, throws or plants, as the thing in hand does. TouchController shows and
// hides it.
class ShootButton : public WeaponTypeButton {
public:
    void SetPlayerController(const Ref<PlayerController>& player) override {}
    void UpdateView(PlayerController& player) override;
};

}  // namespace game
