/*
 * Turns a hit bone and a distance into lost health. GetDamage picks the base damage of the bone's
 * group, and AtDistance scales it by the weapon's distance curve. KnifeHitResolver looks at the
 * side of the strike first and leaves everything but a stab in the back to the base class.
 */
#include "player/hits/damage_calculator.h"

#include "core/log/tagged_logger.h"
#include "player/biped_map.h"
#include "player/hits/player_hit_controller.h"
#include "player/hits/player_hitbox.h"

namespace game {

namespace {

// Cut, not rounded.
int32_t AtDistance(const DamageValues& values, int damage, float distance) {
    const Curve& curve = values.DistanceDamageMult();
    // The curve counts in hundreds of metres; without one the damage is the same at all distances.
    // At 50 m a multiplier of 0.95 makes 27 into 25.65, which is cut to 25.
    return int32_t((curve ? curve(distance / 100) : 1) * float(damage));
}

}  // namespace

int32_t DamageCalculator::GetDamage(const PlayerHitbox& hitbox, Vector3, float distance) const {
    const BoneId bone = hitbox.Bone();
    if (BipedMap::IsHead(bone)) return AtDistance(values, values.HeadDamage(), distance);
    if (BipedMap::IsChestAndArmsDamage(bone))
        return AtDistance(values, values.ChestAndArmsDamage(), distance);
    if (BipedMap::IsLegs(bone)) return AtDistance(values, values.LegsDamage(), distance);
    if (BipedMap::IsStomach(bone)) return AtDistance(values, values.StomachDamage(), distance);
    // A bone outside the four groups costs no health, but leaves an error in the log.
    LoggerOf<DamageCalculator>().Error("Unsupported bone " + ToText(bone));
    return 0;
}

int32_t DamageCalculator::GetChestAndArmsDamage(float distance) const {
    return AtDistance(values, values.ChestAndArmsDamage(), distance);
}

int32_t KnifeHitResolver::GetDamage(const PlayerHitbox& hitbox, Vector3 direction, float distance) const {
    if (BipedMap::IsTorso(hitbox.Bone())) {
        const Vector3 forward = hitbox.PlayerHitController()->Transform().Forward();
        // The direction runs from the attacker to the victim, so it is turned round before it is
        // compared with where the victim faces. Exactly 90 degrees, a stab from the side, still
        // does normal damage. Damage in the back ignores the distance.
        if (Vector3::Angle(-direction, forward) > 90) return backDamage;
    }
    return DamageCalculator::GetDamage(hitbox, direction, distance);
}

}  // namespace game
