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
    // How many seconds after a detonation nobody hears or feels it any more: who comes into the room later
    // gets all old ones at once.
    static constexpr float LongAgo = 5;

    // Makes the effects of all grenades of the match, on its canvas.
    void Init(const std::vector<Ref<GrenadeParameters>>& grenades);
    // Shows a detonation of so many seconds ago. Nothing for a kind without such an effect. While the main
    // camera isn't somebody's eyes, and for a detonation of long ago, only smoke.
    void Emit(WeaponId weaponId, Vector3 position, const Ref<PlayerController>& localPlayer, float age);
    // How much of the picture the worst of them hides, 0 to 1.
    float Blindness() const;
    // Called by the effect's controller itself.
    void ReturnToPool(WeaponId weaponId, const Ref<GrenadeEffectController>& controller);
    // Ends all effects.
    void ReturnToPoolAll();

private:
    struct Kind {
        Ref<GrenadeEffectParameters> parameters;
        std::deque<Ref<GrenadeEffectController>> idle;
        // The effects that play, the oldest first.
        std::vector<Ref<GrenadeEffectController>> active;
    };
    Ref<GrenadeEffectController> CreateEffect(WeaponId weaponId, const Kind& kind);
    Ref<GrenadeEffectController> Take(WeaponId weaponId, Kind& kind);

    std::map<WeaponId, Kind> kinds;
    // Two parents that cover the canvas, below and above all else on it.
    Ref<Object> firstContainer;
    Ref<Object> lastContainer;
};

}  // namespace game
