#pragma once

#include "engine/maths/curve.h"
#include "engine/objects/fields.h"

namespace game {

// The damage of a hit by the part of the body, in health points.
class DamageValues {
public:
    int HeadDamage() const { return _headDamage; }
    int ChestAndArmsDamage() const { return _chestAndArmsDamage; }
    int StomachDamage() const { return _stomachDamage; }
    int LegsDamage() const { return _legsDamage; }
    // A factor by distance (damage falloff), over hundreds of metres; may be absent.
    const Curve& DistanceDamageMult() const { return _distanceDamageMult; }

    // The values as a text: "HeadDamage: 90, ChestAndArmsDamage: 30, ..."
    std::string ToString() const;

    void VisitFields(FieldVisitor& visit);

private:
    int _headDamage = 0;
    int _chestAndArmsDamage = 0;
    int _stomachDamage = 0;
    int _legsDamage = 0;
    Curve _distanceDamageMult;
};

}  // namespace game
