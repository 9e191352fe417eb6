#pragma once

#include "hud/hud_component_view.h"

namespace game {

class Animator;

// Shown while the player carries the bomb. It calls for attention where that can be planted.
class BombOwnerIndicator : public HudComponentView {
public:
    void SetPlayerController(const Ref<PlayerController>& player) override;
    void UpdateView(PlayerController& player) override;
    void Hide() override;
    // RequiredComponentException without an animator on the same object.
    void OnCreate() override;

private:
    Ref<Animator> animator;
    bool isShown = false;
    bool inBombSite = false;
};

}  // namespace game
