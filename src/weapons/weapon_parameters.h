#pragma once

#include "core/world/team.h"
#include "engine/assets/asset.h"
#include "weapons/weapon_id.h"

namespace game {

class Sprite;

// Pictures of a weapon.
class WeaponSprites {
public:
    // A picture for lists, such as the kill feed.
    const Ref<Sprite>& Icon() const { return _icon; }
    // A picture in lines, for the buttons and views over a match.
    const Ref<Sprite>& Line() const { return _line; }

    void VisitFields(FieldVisitor& visit);

private:
    Ref<Sprite> _icon;
    Ref<Sprite> _line;
};

// How a weapon leaves the hand. Places, velocities and angles are those of the thrower's camera holder;
// angles in degrees, velocities a second.
class WeaponThrowPhysParameters {
public:
    Vector3 ThrowRotation() const { return _throwRotation; }
    Vector3 ThrowOffset() const { return _throwOffset; }
    Vector3 ThrowVelocity() const { return _throwVelocity; }
    Vector3 ThrowAngularVelocity() const { return _throwAngularVelocity; }
    // The velocity of a weapon that is dropped without a throw.
    Vector3 DropVelocity() const { return _dropVelocity; }
    Vector3 DropAngularVelocity() const { return _dropAngularVelocity; }

    void VisitFields(FieldVisitor& visit);

private:
    Vector3 _throwRotation;
    Vector3 _throwOffset{0.072f, 0, 0.436f};
    Vector3 _throwVelocity{0, 1.5f, 5};
    Vector3 _throwAngularVelocity{3, -1, 0};
    Vector3 _dropVelocity{0, 0.1f, 1.2f};
    Vector3 _dropAngularVelocity{3, 1, 0};
};

// How a hit slows its victim down (tagging).
class WeaponHitDelayParameters {
public:
    // The slow-down by the first hit, and by the third one that follows closely.
    float MinHitAffect() const { return _minHitAffect; }
    float MaxHitAffect() const { return _maxHitAffect; }
    // How long it lasts, in seconds.
    float HitDuration() const { return _hitDuration; }
    // How many seconds later another hit still counts as one that follows.
    float HitAffectDuration() const { return _hitAffectDuration; }

    void VisitFields(FieldVisitor& visit);

private:
    float _minHitAffect = 0;
    float _maxHitAffect = 0;
    float _hitDuration = 0;
    float _hitAffectDuration = 0;
};

// The settings of a weapon. Weapons that can do something have a class of their own, which decides how they
// work: guns, knives, grenades, the bomb, the defuse kit.
class WeaponParameters : public Asset {
public:
    WeaponId Id() const { return _id; }
    // The name of a weapon without a skin; skins have names of their own.
    std::string DisplayName() const;
    int Cost() const { return _cost; }
    // How fast its carrier runs; 250 is as fast as without one.
    int MovementRate() const { return _movementRate; }
    const WeaponSprites& Sprites() const { return _sprites; }
    // The size of the model on the ground, as a factor.
    float FixScale() const { return _fixScale; }
    // Whether it lies there as a box; otherwise by its own shape.
    bool DropBoxCollider() const { return _dropBoxCollider; }
    const WeaponThrowPhysParameters& ThrowParameters() const { return _throwParameters; }
    bool Inspectable() const { return _inspectable; }
    // Whether one inspection in 50 is a special one.
    bool InspectableBonus() const { return _inspectableBonus; }
    const WeaponHitDelayParameters& HitDelayParameters() const { return _hitDelayParameters; }
    // The name of another weapon whose animations it uses; empty for its own.
    const std::string& CustomAnimationName() const { return _customAnimationName; }
    // The number of that weapon. Counts only with the name.
    WeaponId CustomAnimationWeaponId() const { return _customAnimationWeaponId; }
    // The team that may have the weapon; None is everybody.
    Team WeaponTeam() const { return _weaponTeam; }

    void VisitFields(FieldVisitor& visit) override;

private:
    WeaponId _id{};
    // The name, or the term of a weapon that is called by a word.
    std::string _displayName;
    int _cost = 0;
    int _movementRate = 0;
    WeaponSprites _sprites;
    float _fixScale = 1;
    bool _dropBoxCollider = false;
    WeaponThrowPhysParameters _throwParameters;
    bool _inspectable = false;
    bool _inspectableBonus = false;
    WeaponHitDelayParameters _hitDelayParameters;
    std::string _customAnimationName;
    WeaponId _customAnimationWeaponId{};
    Team _weaponTeam{};
};

}  // namespace game
