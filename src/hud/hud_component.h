#pragma once

#include "engine/base/ref.h"

namespace game {

class PlayerController;

// Something on the screen that follows the player whose eyes we look through. HUDView drives it.
class IHudComponent {
public:
    virtual ~IHudComponent() = default;
    // Follows another player from now on, or nobody. Subscriptions to the last one end here.
    virtual void SetPlayerController(const Ref<PlayerController>& player) = 0;
    // Called in every frame while there is a player.
    virtual void UpdateView(PlayerController& player) = 0;
};

}  // namespace game
