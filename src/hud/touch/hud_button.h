#pragma once

#include "hud/hud_component.h"
#include "hud/touch/interactable_button.h"

namespace game {

// The base of buttons that come and go with what the player has in hand and around them. Hidden ones take no
// fingers.
class HudButton : public InteractableButton, public IHudComponent {
protected:
    void SetShown(bool shown);
};

}  // namespace game
