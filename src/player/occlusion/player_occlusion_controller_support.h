#pragma once

#include "player/controller.h"

namespace game {

class PlayerOcclusionController;

// Takes the player's occludee through their lives. Only who is seen from outside is judged; who is looked
// through counts as visible.
class PlayerOcclusionControllerSupport : public Player::Controller {
public:
    void OnPreInitialize() override;
    void OnInitialize(Team team) override;
    void OnPostInitialize() override;
    void OnReturnToPool() override;
    void OnViewModeSet(ViewMode mode) override;

private:
    void ApplyViewMode();

    Ref<PlayerOcclusionController> occludee;
};

}  // namespace game
