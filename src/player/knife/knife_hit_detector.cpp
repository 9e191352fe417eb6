/*
 * Finds the victim of a knife stroke in two passes of rays from the camera. The first pass picks a
 * player by the hit trigger that a ray meets; the second runs a grid of rays with that player's
 * bone hits enabled and returns the first that lands on a hitbox. The attacker's own trigger is
 * off during the whole search, and both switches are set back on every way out.
 */
#include "player/knife/knife_hit_detector.h"

#include "core/log/tags.h"
#include "engine/physics/capsule_collider.h"
#include "engine/render/camera.h"
#include "player/hits/damage_calculator.h"
#include "player/hits/player_hit_controller.h"
#include "player/hits/player_hitbox.h"
#include "weapons/knife_parameters.h"

namespace game {

namespace {

const int BladeLayerMask = Layers::MaskOf(Layers::PlayerHitbox) | Layers::MaskOf(Layers::Bullet);
// So far behind the eyes the search begins: a victim may stand closer than a ray could enter them.
constexpr float BackOff = 0.4f;

// Runs an action on every way out.
template <class F>
struct AtEnd {
    F action;
    ~AtEnd() { action(); }
};
template <class F>
AtEnd(F) -> AtEnd<F>;

// The point is measured from the middle of the screen, in screen heights.
Ray RayAt(const Camera& camera, float x, float y) {
    // The viewport runs from 0 to 1 across its width too, so x, given in heights, is divided by
    // the aspect: at 16:9 an x of 0.16 becomes 0.16 / 1.78 + 0.5 = 0.59.
    return camera.RayThrough({x / camera.Aspect() + 0.5f, y + 0.5f});
}

Ref<PlayerHitController> FindVictim(const Camera& camera, const KnifeHittingParameters& search) {
    for (const Vector3 point : search.TriggerRayPoints) {
        const Ray ray = RayAt(camera, point.x, point.y);
        // The point's z is the length of the ray. It counts from the moved start, so the reach
        // before the eyes is about BackOff shorter.
        const std::optional<RayHit> hit = Physics::CastRay(
            ray.origin - camera.GetObject().Forward() * BackOff, ray.direction, point.z, BladeLayerMask);
        if (!hit) continue;
        const Object& target = hit->collider->GetObject();
        // A nearer collider without this tag ends this ray alone; the next points may still find
        // somebody.
        if (target.Tag() == Tags::PlayerHitTriggerTag) return target.Parent()->Find<PlayerHitController>();
    }
    return nullptr;
}

}  // namespace

std::optional<KnifeHit> KnifeHitDetector::Detect(const Camera& camera, const KnifeParameters& knife,
                                                 const DamageCalculator& damage,
                                                 const PlayerHitController& attacker) {
    const Ref<CapsuleCollider> self = attacker.Trigger();
    // The rays start behind the eyes, where they could meet the attacker's own trigger first.
    self->SetEnabled(false);
    const AtEnd showSelf{[&] { self->SetEnabled(true); }};

    const KnifeHittingParameters& search = knife.HitParameters();
    const Ref<PlayerHitController> victim = FindVictim(camera, search);
    if (!victim) return std::nullopt;
    victim->EnableBoneHit();
    const AtEnd closeVictim{[&] { victim->DisableBoneHit(); }};
    for (const Vector2 point : search.RayGrid) {
        const Ray ray =
            RayAt(camera, point.x * search.GridRelativeWidth, point.y * search.GridRelativeHeight);
        // This pass starts at the ray's own origin, without BackOff, and reaches as far as the
        // knife's HitRadius.
        const std::optional<RayHit> hit =
            Physics::CastRay(ray.origin, ray.direction, knife.HitRadius(), BladeLayerMask);
        if (!hit) continue;
        // Something else may stand between them, or another player beside the victim.
        const Ref<PlayerHitbox> hitbox = hit->collider->Find<PlayerHitbox>();
        if (!hitbox) continue;
        // The first grid point that meets a hitbox wins, not the nearest hit, so the order of
        // RayGrid is an order of preference.
        return KnifeHit{{.Origin = {},
                         .Point = hit->point,
                         .Impulse = float(damage.Impulse()),
                         .Damage = damage.GetDamage(*hitbox, camera.GetObject().Forward(), hit->distance),
                         .ArmorPenetration = knife.ArmorPenetration(),
                         .Bone = hitbox->Bone()},
                        victim};
    }
    return std::nullopt;
}

}  // namespace game
