#pragma once

#include "hud/touch/hud_button.h"

namespace game {

// Drops what is in hand, in matches in which weapons can lie about.
class DropButton : public HudButton {
public:
    void SetPlayerController(const Ref<PlayerController>& player) override { SetShown(false); }
    void UpdateView(PlayerController& player) override;
};

}  // namespace game
