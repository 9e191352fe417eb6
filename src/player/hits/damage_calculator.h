#pragma once

#include <cstdint>

#include "weapons/damage_values.h"

namespace game {

class PlayerHitbox;

// The damage of one shot, strike or blast, by where it hits and from how far. Lives as long as the attack.
class DamageCalculator {
public:
    // Penetration power is what surfaces and bodies on the way use up; armour penetration is the percentage
    // of the damage that armour doesn't hold back; the impulse pushes the victim's ragdoll.
    DamageCalculator(float penetrationPower, float armorPenetration, int32_t impulse,
                     const DamageValues& values)
        : values(values),
          penetrationPower(penetrationPower),
          armorPenetration(armorPenetration),
          impulse(impulse) {}
    virtual ~DamageCalculator() = default;

    float PenetrationPower() const { return penetrationPower; }
    float ArmorPenetration() const { return armorPenetration; }
    int32_t Impulse() const { return impulse; }

    // The health that a hit there takes, before armour and lost power. The distance is in metres from where
    // the attack began.
    virtual int32_t GetDamage(const PlayerHitbox& hitbox, Vector3 direction, float distance) const;
    int32_t GetChestAndArmsDamage(float distance) const;

private:
    DamageValues values;
    float penetrationPower;
    float armorPenetration;
    int32_t impulse;
};

// The damage of a knife: in the back it does more.
class KnifeHitResolver : public DamageCalculator {
public:
    KnifeHitResolver(float penetrationPower, float armorPenetration, int32_t impulse,
                     const DamageValues& values, int32_t backDamage)
        : DamageCalculator(penetrationPower, armorPenetration, impulse, values), backDamage(backDamage) {}

    int32_t GetDamage(const PlayerHitbox& hitbox, Vector3 direction, float distance) const override;

private:
    int32_t backDamage;
};

}  // namespace game
