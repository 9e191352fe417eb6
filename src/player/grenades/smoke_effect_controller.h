#pragma once

#include "player/grenades/grenade_effect_controller.h"

namespace game {

class SphereCollider;

// A cloud of smoke. It hides who is in it or behind it from the markers, and takes the sight of whoever is in
// it.
class SmokeEffectController : public GrenadeEffectController {
public:
    void Init(GrenadeEffectEmitter& emitter, WeaponId weaponId,
              const Ref<GrenadeEffectParameters>& parameters) override;
    void Play(Vector3 position, const Ref<PlayerController>& localPlayer, float age) override;
    void Done() override;
    void OnFrame() override;

private:
    // 0 to 1.
    float progress = 0;
    Vector3 position;
    Ref<SphereCollider> ignoreMarkersCollider;
};

}  // namespace game
