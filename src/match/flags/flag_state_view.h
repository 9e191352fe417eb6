#pragma once

#include "hud/hud_component_view.h"

namespace game {

class AlertStateView;

// Switches the match's alert on while the player's own flag is away from its base. It stands on the alert's
// object, and so disappears with it; the HUD goes on asking it.
class FlagStateView : public HudComponentView {
public:
    void OnCreate() override;
    void SetPlayerController(const Ref<PlayerController>&) override {}
    void UpdateView(PlayerController& player) override;

private:
    Ref<AlertStateView> alertView;
    bool isShown = false;
};

}  // namespace game
