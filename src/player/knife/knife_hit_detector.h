#pragma once

#include <optional>

#include "engine/base/ref.h"
#include "player/hits/hit_info_message.h"

namespace game {

class Camera;
class DamageCalculator;
class KnifeParameters;
class PlayerHitController;

struct KnifeHit {
    HitInfoMessage info;
    Ref<PlayerHitController> victim;
};

// A knife hits whom the attacker sees near the middle of the screen, not what a thin ray would meet.
struct KnifeHitDetector {
    // Finds who is hit. None when nobody is there, or a wall is before them. All colliders are as they were
    // afterwards.
    static std::optional<KnifeHit> Detect(const Camera& camera, const KnifeParameters& knife,
                                          const DamageCalculator& damage,
                                          const PlayerHitController& attacker);
};

}  // namespace game
