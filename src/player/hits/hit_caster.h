#pragma once

#include <vector>

#include "engine/base/ref.h"
#include "player/hits/hit_info_message.h"
#include "player/hits/surface_mark.h"

namespace game {

class DamageCalculator;
class PlayerHitController;

// The hits that one or more casts made on one player.
struct PlayerHits {
    Ref<PlayerHitController> player;
    std::vector<HitInfoMessage> hits;
};

// To those that the player has already, if any.
void AddHits(std::vector<PlayerHits>& all, const Ref<PlayerHitController>& player,
             const std::vector<HitInfoMessage>& hits);

struct HitCastResult {
    Vector3 Start;
    // Of the visible way: the last mark, or the end of the range when there is none.
    Vector3 End;
    // The penetration power that is left, never below 0.
    float Power = 0;
    // In the order in which the ray met them.
    std::vector<game::PlayerHits> PlayerHits;
    // Entries and exits as the ray meets them.
    std::vector<SurfaceHitMessage> SurfaceHits;
};

// Follows a straight line through everything it can penetrate: "PlayerHitbox" and "BulletLayer". Each surface
// and each body takes penetration power, and later hits do less damage by that share.
class HitCaster {
public:
    static constexpr float DefaultRange = 300;
    // Metres; the direction may have any length. Never hits the shooter; without one, nobody in whose trigger it
    // begins. Afterwards all players' colliders are as they were.
    static HitCastResult CastHits(Vector3 origin, Vector3 direction, float range,
                                  const DamageCalculator& damage,
                                  const Ref<PlayerHitController>& shooter = nullptr);
};

// What surfaces take from a bullet.
struct SurfacePenetration {
    // Metres of thickness along the ray.
    static float GetPenetrationCost(SurfaceType type, float thickness);
    // Costs the same however thick it is, and has no mark on its far side.
    static bool HasFixedCost(SurfaceType type);
};

}  // namespace game
