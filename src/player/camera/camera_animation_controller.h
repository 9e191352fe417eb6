#pragma once

#include "engine/animation/animator.h"

namespace game {

// Camera shake: plays the short movements of a player's view, after a hit, at the spawn and at the end.
// Stands on the main camera's object; the movements turn it below its holder.
class CameraAnimationController : public Component {
public:
    // Only the view of a player shakes.
    void AttachToPlayer() { animator->SetEnabled(true); }
    void DetachFromPlayer() { animator->SetEnabled(false); }

    // Shakes the view for a hit: from the front 0, then clockwise: from the right 1, from behind 2, from the
    // left 3.
    void PlayHitShake(int direction);
    void PlayGrenadeShake() { animator->SetTrigger("GrenadeExplosion"); }
    void PlayExplosionShake() { animator->SetTrigger("BombExplosion"); }
    void PlaySpawnEffect() { animator->SetTrigger("SpawnEffect"); }
    void PlayDieEffect() { animator->SetTrigger("DieEffect"); }

    void OnCreate() override;

private:
    Ref<Animator> animator;
};

}  // namespace game
