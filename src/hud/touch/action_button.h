#pragma once

#include "hud/touch/weapon_type_button.h"

namespace game {

// Uses the kit (defuses the bomb). Shown while that can do something.
class ActionButton : public WeaponTypeButton {
public:
    void SetPlayerController(const Ref<PlayerController>& player) override { SetShown(false); }
    void UpdateView(PlayerController& player) override;
};

}  // namespace game
