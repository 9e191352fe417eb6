#pragma once

#include <memory>

#include "engine/objects/component.h"

namespace game {

struct BodyState;

// A rigid body: lets its object move by the laws of motion, with all colliders on it and below it. Units are
// kilograms, metres and seconds, angular velocities radians per second about the world's axes.
//
// Placing the object places the body. Velocities belong to the body, whatever state it is in: they survive
// the switch to kinematic and back, and an inactive object.
class RigidBody : public Component {
public:
    RigidBody();
    ~RigidBody() override;

    // A kinematic body goes where its object goes; nothing pushes it.
    bool IsKinematic() const { return _kinematic; }
    void SetKinematic(bool value);
    float Mass() const { return _mass; }
    void SetMass(float value);
    // The share of the velocity lost in a second.
    float Drag() const { return _drag; }
    void SetDrag(float value) { _drag = value; }
    float AngularDrag() const { return _angularDrag; }
    void SetAngularDrag(float value) { _angularDrag = value; }
    void SetGravity(bool value);
    // Without collisions it passes through everything and reports no contact.
    void SetDetectsCollisions(bool value);
    // Continuous collision detection: a fast body never passes through thin things.
    void SetContinuous(bool value);
    // The body doesn't turn about these axes of the world.
    void FreezeRotation(bool x, bool y, bool z);

    Vector3 Velocity() const { return velocity; }
    void SetVelocity(Vector3 value);
    Vector3 AngularVelocity() const { return angularVelocity; }
    void SetAngularVelocity(Vector3 value);
    // Moments of inertia about the body's own axes; made from its colliders and mass unless set. It doesn't
    // turn about an axis with 0.
    Vector3 InertiaTensor();
    void SetInertiaTensor(Vector3 value);

    // Changes the momentum, at the centre of mass and at once.
    void AddImpulse(Vector3 impulse);
    // Acts over the next physics step: the velocity changes by force / mass * Time::PhysicsDelta().
    void AddForce(Vector3 force);
    void AddTorque(Vector3 torque);
    // Changes the turning, whatever the body's mass and inertia.
    void AddAngularVelocity(Vector3 change) { SetAngularVelocity(AngularVelocity() + change); }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnMoved() override;
    void OnValidate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    friend class Simulation;

    // To be called when its colliders or mass are no longer those that it was built from.
    void MarkChanged();

    float _mass = 1;
    float _drag = 0;
    float _angularDrag = 0.05f;
    bool _kinematic = false;
    bool _gravity = true;
    bool _collisions = true;
    bool _continuous = false;
    bool _freezeX = false;
    bool _freezeY = false;
    bool _freezeZ = false;

    Vector3 velocity;
    Vector3 angularVelocity;
    // What acts in the next step.
    Vector3 force;
    Vector3 torque;
    // Below zero: made from the colliders.
    Vector3 inertia{-1, -1, -1};
    const std::unique_ptr<BodyState> state;
};

}  // namespace game
