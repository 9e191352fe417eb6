/*
 * Follows a bullet's ray from one surface or body to the next until its power or range runs out,
 * nothing more is met, or a mark trigger stops it. CastToNext finds the next target and opens the
 * bones of players whose trigger is in the way. CastHits turns the target into a hit or a mark,
 * subtracts its cost and goes on just behind the entry point. Where the cost isn't fixed, CastBack
 * looks for the far side to measure the thickness. Which bones are open is state of the physics
 * world, and OpenPlayers puts it back however the cast ends.
 */
#include "player/hits/hit_caster.h"

#include <algorithm>

#include "core/log/tags.h"
#include "core/world/component_extensions.h"
#include "engine/physics/collider.h"
#include "player/hits/damage_calculator.h"
#include "player/hits/player_hit_controller.h"
#include "player/hits/player_hitbox.h"
#include "player/hits/surface_mark_trigger.h"

namespace game {

namespace {

// So far behind a surface the next one is looked for, which never reports the same one again.
constexpr float Skin = 0.0001f;
// The thickness of a surface whose far side can't be found, in metres.
constexpr float UnknownThickness = 0.01f;
const int HitLayerMask = Layers::MaskOf(Layers::PlayerHitbox) | Layers::MaskOf(Layers::Bullet);

// The players whose bones can be hit during a cast. They leave it as they came.
class OpenPlayers {
public:
    OpenPlayers() = default;
    // A copy would close the same players a second time.
    OpenPlayers(const OpenPlayers&) = delete;
    ~OpenPlayers() {
        for (const Ref<PlayerHitController>& player : players) player->DisableBoneHit();
    }
    void Open(const Ref<PlayerHitController>& player) {
        player->EnableBoneHit();
        players.push_back(player);
    }
    void Close(const Ref<PlayerHitController>& player) {
        player->DisableBoneHit();
        // Closed players leave the list, so the destructor deals just with those whose bones the
        // ray missed or never reached.
        std::erase(players, player);
    }

private:
    std::vector<Ref<PlayerHitController>> players;
};

// The next surface or bone. Triggers on the way let the ray through to the bones behind them.
std::optional<RayHit> CastToNext(Vector3 from, Vector3 direction, float length, OpenPlayers& players) {
    std::optional<RayHit> hit = Physics::CastRay(from, direction, length, HitLayerMask);
    // The ray is cast again from the same place, since the opened bones may lie before or behind
    // another player's trigger. The loop relies on EnableBoneHit taking the trigger out of the
    // way; otherwise the same one would be met forever.
    while (hit && hit->collider->GetObject().Tag() == Tags::PlayerHitTriggerTag) {
        players.Open(GetRequiredComponent<PlayerHitController>(*hit->collider->GetObject().Parent()));
        hit = Physics::CastRay(from, direction, length, HitLayerMask);
    }
    return hit;
}

// Rays don't report what they begin in: whoever stands so near is looked at closely from the start.
void OpenNear(Vector3 origin, const PlayerHitController& shooter, OpenPlayers& players) {
    for (const Ref<Collider>& near :
         Physics::OverlapSphere(origin, Skin, Layers::MaskOf(Layers::PlayerHitbox))) {
        if (near->GetObject().Tag() != Tags::PlayerHitTriggerTag) continue;
        const auto player = GetRequiredComponent<PlayerHitController>(*near->GetObject().Parent());
        // The shooter stays closed, and a ray that begins inside their trigger doesn't report it.
        if (&*player != &shooter) players.Open(player);
    }
}

// Where the ray leaves what it has entered, seen from the next surface beyond or from the end of the way.
std::optional<RayHit> CastBack(Vector3 entry, Vector3 direction, float length) {
    // Looking back from the end of the range would find the far side of the last thing on the way.
    // With walls at 5 to 5.1 and 7 to 7.1, the ray forward stops at 7, and the ray back from there
    // meets 5.1.
    const std::optional<RayHit> beyond =
        Physics::CastRay(entry + direction * Skin, direction, length, HitLayerMask);
    const Vector3 from = beyond ? beyond->point : entry + direction * length;
    return Physics::CastRay(from - direction * Skin, -direction, Vector3::Distance(entry, from),
                            HitLayerMask);
}

void AddSurfaceHit(HitCastResult& result, const RayHit& hit, SurfaceType type) {
    result.SurfaceHits.push_back({hit.point, hit.normal, type});
    result.End = hit.point;
}

}  // namespace

void AddHits(std::vector<PlayerHits>& all, const Ref<PlayerHitController>& player,
             const std::vector<HitInfoMessage>& hits) {
    auto known = std::ranges::find(all, player, &PlayerHits::player);
    // The insertion may move the elements, so the iterator is taken anew. Adding at the end keeps
    // the order of first hits.
    if (known == all.end()) known = all.insert(known, {player, {}});
    known->hits.insert(known->hits.end(), hits.begin(), hits.end());
}

HitCastResult HitCaster::CastHits(Vector3 origin, Vector3 direction, float range,
                                  const DamageCalculator& damage, const Ref<PlayerHitController>& shooter) {
    // Later steps multiply the direction by metres, which needs length 1.
    direction = direction.Normalized();
    HitCastResult result;
    result.Start = origin;
    result.End = origin + direction * range;
    const float fullPower = damage.PenetrationPower();
    float power = fullPower;
    OpenPlayers players;
    if (shooter) OpenNear(origin, *shooter, players);

    Vector3 from = origin;
    float length = range;
    while (const std::optional<RayHit> hit = CastToNext(from, direction, length, players)) {
        const Object& target = hit->collider->GetObject();
        const SurfaceType type = SurfaceTypeTags::GetSurfaceType(target.Tag());
        const float distance = Vector3::Distance(origin, hit->point);
        if (type == SurfaceType::Character) {
            const Ref<PlayerHitbox> hitbox = GetRequiredComponent<PlayerHitbox>(target);
            // With the bones closed again and the ray going on inside the trigger, one cast hits a
            // body at its first bone and no other.
            players.Close(hitbox->PlayerHitController());
            // A board that took 50 of 100 leaves a share of 0.5, so a head damage of 101 becomes
            // 50.5 and is cut to 50. An attack without any power does full damage to the first
            // body it meets, and the check at the end of the loop stops it there.
            const float share = fullPower > 0 ? power / fullPower : 1;
            const int32_t fullDamage = damage.GetDamage(*hitbox, direction, distance);
            AddHits(result.PlayerHits, hitbox->PlayerHitController(),
                    {{.Origin = origin,
                      .Point = hit->point,
                      .Impulse = float(damage.Impulse()) * share,
                      .Damage = int32_t(float(fullDamage) * share),
                      .ArmorPenetration = damage.ArmorPenetration(),
                      .Bone = hitbox->Bone(),
                      .Penetrated = share < 0.99999f}});
        } else if (type == SurfaceType::SurfaceMarkTrigger) {
            if (const Ref<SurfaceMarkTrigger> trigger = target.Find<SurfaceMarkTrigger>()) {
                // The trigger is told the calculator, not the remaining share. The shot ends here
                // without paying any cost.
                trigger->OnHit(*hit, distance, damage);
                break;
            }
        } else if (type != SurfaceType::Unknown) {
            AddSurfaceHit(result, *hit, type);
        }

        // Goes on from the entry, not from the exit, so that things standing inside this one are
        // met too.
        from = hit->point + direction * Skin;
        length = range - distance;
        if (SurfacePenetration::HasFixedCost(type)) {
            power -= SurfacePenetration::GetPenetrationCost(type, 0);
        } else if (power > 0) {
            const std::optional<RayHit> exit = CastBack(hit->point, direction, length);
            const float thickness = exit ? Vector3::Distance(hit->point, exit->point) : UnknownThickness;
            power -= SurfacePenetration::GetPenetrationCost(type, thickness);
            // If the ray back met another object first, its point still serves for the thickness,
            // but it isn't a mark of this surface. A bullet that got stuck leaves no exit mark
            // either.
            const bool isSameObject = exit && &exit->collider->GetObject() == &target;
            if (power > 0 && isSameObject && type != SurfaceType::Unknown) AddSurfaceHit(result, *exit, type);
        }
        if (power <= 0) break;
    }
    result.Power = std::max(power, 0.0f);
    return result;
}

// 10 cm of wood cost 10 * 5 = 50, while a single millimetre of concrete costs 0.1 * 10000 = 1000.
// Types without a case of their own cost 1 per centimetre.
float SurfacePenetration::GetPenetrationCost(SurfaceType type, float thickness) {
    const float centimetres = thickness * 100;
    switch (type) {
        case SurfaceType::Glass:
        case SurfaceType::MetalGrate:
            return 5;
        case SurfaceType::Cardboard:
            return 3;
        case SurfaceType::Character:
        case SurfaceType::ThinWood:
            return 15;
        case SurfaceType::ThinMetal:
            return 20;
        case SurfaceType::Wood:
            return centimetres * 5;
        case SurfaceType::Metal:
            return centimetres * 100;
        case SurfaceType::SolidMetal:
            return centimetres * 200;
        case SurfaceType::Plaster:
        case SurfaceType::Tile:
        case SurfaceType::Concrete:
        case SurfaceType::Brick:
            return centimetres * 10000;
        default:
            return centimetres;
    }
}

// CastHits passes a thickness of 0 for these types, so each needs a constant cost above. ThinWood
// and ThinMetal have constant costs too but aren't listed, which is why their far sides get marks.
bool SurfacePenetration::HasFixedCost(SurfaceType type) {
    return type == SurfaceType::Glass || type == SurfaceType::Cardboard || type == SurfaceType::MetalGrate ||
           type == SurfaceType::Character;
}

}  // namespace game
