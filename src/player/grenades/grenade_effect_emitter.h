#pragma once

#include <deque>
#include <map>
#include <vector>

#include "core/singleton.h"
#include "player/grenades/grenade_effect_controller.h"

namespace game {

class GrenadeParameters;

// Shows what detonations do to the local player's eyes: a white-out above everything, smoke and blasts below
// the rest of the canvas. All is made before the first one.
class GrenadeEffectEmitter : public LazySingleton<GrenadeEffectEmitter> {
public:
    // Seconds. Who comes into the room later gets all old detonations at once: nobody hears or feels them any
    // more.
    static constexpr float LongAgo = 5;

    // For all kinds of the match, on its canvas.
    void Init(const std::vector<Ref<GrenadeParameters>>& grenades);
    // So many seconds after the detonation. Nothing for a kind without such an effect. While the main camera
    // isn't somebody's eyes, and for a detonation of long ago, only smoke.
    void Emit(WeaponId weaponId, Vector3 position, const Ref<PlayerController>& localPlayer, float age);
    // By the controller itself.
    void ReturnToPool(WeaponId weaponId, const Ref<GrenadeEffectController>& controller);
    // Ends them all.
    void ReturnToPoolAll();

private:
    struct Kind {
        Ref<GrenadeEffectParameters> parameters;
        std::deque<Ref<GrenadeEffectController>> idle;
        // The oldest first.
        std::vector<Ref<GrenadeEffectController>> active;
    };
    Ref<GrenadeEffectController> CreateEffect(WeaponId weaponId, const Kind& kind);
    Ref<GrenadeEffectController> Take(WeaponId weaponId, Kind& kind);

    std::map<WeaponId, Kind> kinds;
    // These cover the canvas, below and above all else on it.
    Ref<Object> firstContainer;
    Ref<Object> lastContainer;
};

}  // namespace game
