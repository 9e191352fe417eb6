#pragma once

#include "engine/maths/curve.h"
#include "engine/objects/component.h"

namespace game {

class RigidBody;

// Takes spin out of a rigid body, so that the limbs of a falling body don't whirl. It stands beside the body.
class PhysicsDamper : public Component {
public:
    // Only the spin against this one counts, if it is set.
    Ref<RigidBody> ParentRigidbody;
    // How much spin is lost in a second, by how much there is: both in radians a second.
    Curve DamperCurve;
    float Mult = 1;

    void OnPhysicsStep() override;
    void VisitFields(FieldVisitor& visit) override;
};

}  // namespace game
