#pragma once

#include "weapons/damage_values.h"
#include "weapons/weapon_parameters.h"

namespace game {

// Rays that look for whom a knife hits. Places on the screen are parts of its height, from the middle.
struct KnifeHittingParameters {
    // The rays that find the victim, the first one first; z is the length in metres.
    std::vector<Vector3> TriggerRayPoints;
    float HitAreaHeight = 0;
    float HitAreaWidth = 0;
    Curve HeightMultCurve;
    Curve WidthMultCurve;
    // The rays that find the bone: from the middle outward, stretched by the relative width and height.
    std::vector<Vector2> RayGrid;
    float GridRelativeHeight = 0;
    float GridRelativeWidth = 0;
    int GridHeightLineCount = 0;
    int GridWidthLineCount = 0;
    Curve GridShapeCurve;

    void VisitFields(FieldVisitor& visit);
};

// The settings of a knife.
class KnifeParameters : public WeaponParameters {
public:
    // The time between two strokes, in seconds.
    float HitInterval() const { return _hitInterval; }
    float TakeDuration() const { return _takeDuration; }
    int HitImpulse() const { return _hitImpulse; }
    // How far it reaches, in metres.
    float HitRadius() const { return _hitRadius; }
    // Turns a hit away from where the camera looks; in its own axes.
    Vector3 AdditiveHitVector3() const { return _additiveHitVector3; }
    // Armour penetration: the percentage that armour doesn't hold back.
    float ArmorPenetration() const { return _armorPenetration; }
    const DamageValues& Damage() const { return _damage; }
    // The damage of a stab into the back (backstab).
    int BackDamage() const { return _backDamage; }
    const KnifeHittingParameters& HitParameters() const { return _hitParameters; }

    void VisitFields(FieldVisitor& visit) override;

private:
    float _hitInterval = 0;
    float _takeDuration = 0;
    int _hitImpulse = 0;
    float _hitRadius = 1;
    Vector3 _additiveHitVector3;
    float _armorPenetration = 0;
    DamageValues _damage;
    int _backDamage = 0;
    KnifeHittingParameters _hitParameters;
};

}  // namespace game
