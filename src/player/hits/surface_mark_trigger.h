#pragma once

#include <functional>

#include "engine/objects/component.h"
#include "engine/physics/physics.h"

namespace game {

class DamageCalculator;

// A target that wants to hear of the shots at it: a cast ends at the first surface that is tagged as
// SurfaceMarkTrigger and has this component.
class SurfaceMarkTrigger : public Component {
public:
    // Called with the hit, its distance from where the cast began, and what the attack is worth. One
    // listener; none by default.
    std::function<void(const RayHit& hit, float distance, const DamageCalculator& damage)> OnHitEvent;

    void OnHit(const RayHit& hit, float distance, const DamageCalculator& damage) const {
        if (OnHitEvent) OnHitEvent(hit, distance, damage);
    }
};

}  // namespace game
