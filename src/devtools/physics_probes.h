#pragma once

#include "engine/objects/component.h"

namespace game {

class RigidBody;

// Turns its body in up to three ways at once, and tells how fast it turns.
class PhysicsTest : public Component {
public:
    // Turns it about the up axis by hand, in degrees a second.
    bool XRotationEnabled = false;
    float XTorque = 0;
    float XRotationSpeed = 0;
    // Pushes it about the up axis.
    bool YRotationEnabled = false;
    float YTorque = 0;
    // Pushes it about the forward axis.
    bool ZRotationEnabled = false;
    float ZTorque = 0;

    void OnCreate() override;
    void OnPhysicsStep() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<RigidBody> _rigidbody;
};

// Gives its body a spin, once each time that it is asked to.
class AngularVelocityTest : public Component {
public:
    bool ApplyVelocity = false;
    Vector3 Velocity;

    void OnCreate() override;
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<RigidBody> _rigidbody;
};

}  // namespace game
