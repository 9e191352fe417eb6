#pragma once

#include <vector>

#include "engine/base/ref.h"
#include "matchdata/surface_type.h"
#include "player/hits/hit_info_message.h"

namespace game {

class DamageCalculator;
class PlayerHitController;

// The hits that one or more casts made on one player.
struct PlayerHits {
    Ref<PlayerHitController> player;
    std::vector<HitInfoMessage> hits;
};

// Adds the hits to those that the player has already, if any.
void AddHits(std::vector<PlayerHits>& all, const Ref<PlayerHitController>& player,
             const std::vector<HitInfoMessage>& hits);

struct HitCastResult {
    Vector3 Start;
    // Where the visible way ends: at the last mark, or at the end of the range when there is none.
    Vector3 End;
    // The penetration power that is left, never below 0.
    float Power = 0;
    // The players who were hit, in the order in which the ray met them.
    std::vector<game::PlayerHits> PlayerHits;
    // Entries and exits as the ray meets them.
    std::vector<SurfaceHitMessage> SurfaceHits;
};

// Hit detection along a straight line (hitscan), through everything that the bullet can penetrate:
// "PlayerHitbox" and "BulletLayer". Each surface and each body takes penetration power, and later hits do
// less damage by that share.
class HitCaster {
public:
    static constexpr float DefaultRange = 300;
    // Casts a ray. The range is in metres, the direction may have any length. Never hits the shooter; without
    // one, nobody in whose trigger it begins. Afterwards all players' colliders are as they were.
    static HitCastResult CastHits(Vector3 origin, Vector3 direction, float range,
                                  const DamageCalculator& damage,
                                  const Ref<PlayerHitController>& shooter = nullptr);
};

// Bullet penetration: what surfaces take from a bullet's power.
struct SurfacePenetration {
    // The power that a surface takes, by metres of thickness along the ray.
    static float GetPenetrationCost(SurfaceType type, float thickness);
    // Whether a surface costs the same however thick it is, and has no mark on its far side.
    static bool HasFixedCost(SurfaceType type);
};

}  // namespace game
