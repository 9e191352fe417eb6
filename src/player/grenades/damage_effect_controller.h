#pragma once

#include "player/grenades/grenade_effect_controller.h"

namespace game {

// What a blast leaves before the eyes of who was hit; the nearer, the longer.
class DamageEffectController : public GrenadeEffectController {
public:
    void Init(GrenadeEffectEmitter& emitter, WeaponId weaponId,
              const Ref<GrenadeEffectParameters>& parameters) override;
    void Play(Vector3 position, const Ref<PlayerController>& localPlayer, float age) override;
    void OnFrame() override;

private:
    // Ends at 1.
    float progress = 0;
};

}  // namespace game
