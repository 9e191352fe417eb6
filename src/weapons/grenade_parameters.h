#pragma once

#include "engine/maths/curve.h"
#include "weapons/weapon_parameters.h"

namespace game {

// What ends the flight before its time.
enum class DetonationType : int32_t { ByTimer, AfterStoping, OneHit };
ENUM_NAMES(DetonationType, {"ByTimer", DetonationType::ByTimer},
           {"AfterStoping", DetonationType::AfterStoping}, {"OneHit", DetonationType::OneHit});

// How far a grenade is thrown. The number travels between players.
enum class ThrowType : int32_t { Near, Far };
ENUM_NAMES(ThrowType, {"Near", ThrowType::Near}, {"Far", ThrowType::Far});

// One way to throw. The force grows with the speed of the thrower, up to a limit.
struct ThrowParameters {
    // Where the flight begins, from the hand: metres along the world's axes.
    Vector3 Offset;
    // How steep the throw is: its direction is (0, this, 1) in the camera's axes.
    float UpVectorLength = 0;
    float ThrowForce = 0;
    float AdditionalForcePerMovementVelocity = 0;
    float AdditionalForceLimit = 0;

    void VisitFields(FieldVisitor& visit);
};

// The settings of a grenade. Durations are seconds, distances metres.
class GrenadeParameters : public WeaponParameters {
public:
    float TakeDuration() const { return _takeDuration; }
    float ThrowDuration() const { return _throwDuration; }
    // The longest press that throws near.
    float NearThrowDuration() const { return _nearThrowDuration; }
    // Whether it is thrown at once when pressed.
    bool ThrowByTap() const { return _throwByTap; }
    const game::ThrowParameters& NearThrowParameters() const { return _nearThrowParameters; }
    const game::ThrowParameters& FarThrowParameters() const { return _farThrowParameters; }
    game::DetonationType DetonationType() const { return _detonationType; }
    // From the throw to the latest moment of the explosion.
    float DetonationDuration() const { return _detonationDuration; }
    float DamageRadius() const { return _damageRadius; }
    // The damage in health points; below 1 it does no harm.
    int Damage() const { return _damage; }
    int PenetrationPower() const { return _penetrationPower; }
    // Armour penetration: the percentage that armour doesn't hold back.
    float ArmorPenetration() const { return _armorPenetration; }
    int Impulse() const { return _impulse; }
    // The damage as a factor, by the part of the radius.
    const Curve& DamageCurve() const { return _damageCurve; }
    // How long the grenade is still there after it went off.
    float BackToPoolDelay() const { return _backToPoolDelay; }
    // Whether there is always another one; for special grenades only.
    bool Unlimited() const { return _unlimited; }

    // How it is thrown. ArgumentOutOfRangeException "type" for any other.
    const game::ThrowParameters& GetThrowParameters(ThrowType type) const;

    void VisitFields(FieldVisitor& visit) override;

private:
    float _takeDuration = 0;
    float _throwDuration = 0;
    float _nearThrowDuration = 0;
    bool _throwByTap = false;
    game::ThrowParameters _nearThrowParameters;
    game::ThrowParameters _farThrowParameters;
    game::DetonationType _detonationType{};
    float _detonationDuration = 0;
    float _damageRadius = 0;
    int _damage = 0;
    int _penetrationPower = 0;
    float _armorPenetration = 0;
    int _impulse = 0;
    Curve _damageCurve;
    float _backToPoolDelay = 0.5f;
    bool _unlimited = false;
};

}  // namespace game
