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

    // How the hat sits on the head: metres, and degrees.
    Vector3 HeadOffset() const { return _headOffset; }
    Vector3 HeadRotation() const { return _headRotation; }
    const Ref<Object>& HatModel() const { return _hatModel; }
    // Particles where the dropped hat has come to rest.
    const Ref<ParticleSystem>& HatParticleSystem() const { return _hatParticleSystem; }
    // The push of a dropped hat: a force in newtons, over one step of the physics.
    float DropForce() const { return _dropForce; }
    // How near a player must come to take the lying hat, in metres.
    float TakeDistance() const { return _takeDistance; }
    // How the snowball lies in the hand that its own player sees.
    Vector3 SnowBallFix() const { return _snowBallFix; }
    // How the right hand's fingers lie around it, in degrees, from the first one.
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
