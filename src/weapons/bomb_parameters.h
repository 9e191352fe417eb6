#pragma once

#include "core/records/transform_tr.h"
#include "engine/maths/curve.h"
#include "weapons/weapon_parameters.h"

namespace game {

// The settings of the bomb. Durations are seconds, distances metres.
class BombParameters : public WeaponParameters {
public:
    float PlantDuration() const { return _plantDuration; }
    // From planting to the explosion.
    float DetonationDuration() const { return _detonationDuration; }
    float DamageRadius() const { return _damageRadius; }
    // The damage in the middle of the blast.
    float Damage() const { return _damage; }
    float TakeDuration() const { return _takeDuration; }
    // The damage as a factor, by the part of the radius.
    const Curve& DamageCurve() const { return _damageCurve; }
    const Curve& ArmorPenetrationCurve() const { return _armorPenetrationCurve; }
    float Impulse() const { return _impulse; }
    // How the bomb hangs on its carrier's back.
    const TransformTR& Spine2Offset() const { return _spine2Offset; }

    void VisitFields(FieldVisitor& visit) override;

private:
    float _plantDuration = 0;
    float _detonationDuration = 0;
    float _damageRadius = 0;
    float _damage = 0;
    float _takeDuration = 0;
    Curve _damageCurve;
    Curve _armorPenetrationCurve;
    float _impulse = 0;
    TransformTR _spine2Offset;
};

}  // namespace game
