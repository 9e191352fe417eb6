#pragma once

#include "hud/game_button.h"

namespace game {

// Opens the buy menu (shop of a match). The key B does so for as long as it is held.
class WeaponBuyButton : public GameButton, public PointerClickHandler {
public:
    Action<> Clicked;

    void OnPointerClick(const PointerEvent&) override { Clicked(); }
    void OnFrame() override;
};

}  // namespace game
