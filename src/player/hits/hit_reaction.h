#pragma once

#include "player/animation/animator_state_listener.h"
#include "player/animation/damped_spring.h"
#include "player/controller.h"
#include "player/hits/player_hit_listener.h"

namespace game {

// The part of a body that was hit gives way for a moment, as others see it. It works on what the aim has
// bent: so it stands below the AimController in the player's template.
class HitReaction : public Player::Controller, public IAnimatorStateListener, public IPlayerHitListener {
public:
    void OnInitialize(Team team) override;
    void OnPlayerHit(const HitEventArgs& hit) override;
    void OnGivePlayerHit() override {}
    void OnAnimatorUpdated() override;
    void OnAnimatorStateSet() override {}

private:
    // Missing while nothing gives way.
    Ref<Object> struck;
    // About which axis of the world it is turned, and as long as the angle in degrees.
    DampedSpring<Vector3> turn;
};

}  // namespace game
