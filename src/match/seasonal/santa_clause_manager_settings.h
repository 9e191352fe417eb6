#pragma once

#include <array>

#include "engine/assets/asset.h"
#include "engine/maths/vector.h"

namespace game {

class Object;
class ParticleSystem;

// The hat, and how Santa wears it and holds their snowballs.
class SantaClauseManagerSettings : public Asset {
public:
    static constexpr int FingerCount = 5;

    // Of the worn hat on the head: metres, and degrees.
    Vector3 HeadOffset() const { return _headOffset; }
    Vector3 HeadRotation() const { return _headRotation; }
    const Ref<Object>& HatModel() const { return _hatModel; }
    // Where the dropped one has come to rest.
    const Ref<ParticleSystem>& HatParticleSystem() const { return _hatParticleSystem; }
    // A force in newtons, over one step of the physics.
    float DropForce() const { return _dropForce; }
    // Metres from which on a player takes the lying hat.
    float TakeDistance() const { return _takeDistance; }
    // In the hand that its own player sees.
    Vector3 SnowBallFix() const { return _snowBallFix; }
    // Degrees of the right hand's fingers around it, from the first one.
    std::array<Vector3, FingerCount> FingerFixes() const;

    void VisitFields(FieldVisitor& visit) override;

private:
    Vector3 _headOffset;
    Vector3 _headRotation;
    Ref<Object> _hatModel;
    Ref<ParticleSystem> _hatParticleSystem;
    float _dropForce = 0;
    float _takeDistance = 0;
    Vector3 _snowBallFix;
    Vector3 _finger0Fix;
    Vector3 _finger1Fix;
    Vector3 _finger2Fix;
    Vector3 _finger3Fix;
    Vector3 _finger4Fix;
};

}  // namespace game
