/*
 * Holds the settings, velocities and pending forces of a body and tells the simulation what it has
 * to take over. Changes that need Bullet's body built anew go through MarkChanged; velocities,
 * gravity and moves set lighter flags that the next step reads and clears. Forces add up here
 * until that step takes them.
 */
#include "engine/physics/rigid_body.h"

#include <algorithm>

#include "engine/physics/body_state.h"
#include "engine/physics/collider_state.h"
#include "engine/physics/physics_world.h"

namespace game {

REGISTER_CLASS(RigidBody);

// Constructor and destructor stand here because BodyState is incomplete in the header.
RigidBody::RigidBody() : state(std::make_unique<BodyState>()) {}
RigidBody::~RigidBody() = default;

void RigidBody::MarkChanged() {
    state->changed = true;
}

void RigidBody::SetKinematic(bool value) {
    if (_kinematic == value) return;
    _kinematic = value;
    MarkChanged();
}

void RigidBody::SetMass(float value) {
    _mass = value;
    MarkChanged();
}

void RigidBody::SetGravity(bool value) {
    // Needs no rebuild, since each step reads the setting; the flag wakes a sleeping body.
    _gravity = value;
    state->pulled = true;
}

void RigidBody::SetDetectsCollisions(bool value) {
    if (_collisions == value) return;
    _collisions = value;
    MarkChanged();
}

void RigidBody::SetContinuous(bool value) {
    _continuous = value;
    MarkChanged();
}

void RigidBody::FreezeRotation(bool x, bool y, bool z) {
    _freezeX = x;
    _freezeY = y;
    _freezeZ = z;
    MarkChanged();
}

void RigidBody::SetVelocity(Vector3 value) {
    // One value that is no number would spread to everything that touches the body. Told the same again, a
    // body that sleeps sleeps on.
    if (!value.IsFinite() || value == velocity) return;
    velocity = value;
    state->pushed = true;
}

void RigidBody::SetAngularVelocity(Vector3 value) {
    if (!value.IsFinite() || value == angularVelocity) return;
    angularVelocity = value;
    state->pushed = true;
}

Vector3 RigidBody::InertiaTensor() {
    // The sign of x alone decides for all three axes.
    return inertia.x >= 0 ? inertia : PhysicsWorld::Get().simulation.InertiaOf(*this);
}

void RigidBody::SetInertiaTensor(Vector3 value) {
    inertia = {std::max(0.0f, value.x), std::max(0.0f, value.y), std::max(0.0f, value.z)};
    MarkChanged();
}

void RigidBody::AddImpulse(Vector3 impulse) {
    // An impulse of 10 on a mass of 2 adds 5 to the velocity.
    if (!_kinematic && _mass > 0) SetVelocity(velocity + impulse / _mass);
}

void RigidBody::AddForce(Vector3 value) {
    if (value.IsFinite() && IsRunning()) force += value;
}

void RigidBody::AddTorque(Vector3 value) {
    if (value.IsFinite() && IsRunning()) torque += value;
}

void RigidBody::OnEnabled() {
    PhysicsWorld::Get().simulation.Add(*this);
}
void RigidBody::OnDisabled() {
    PhysicsWorld::Get().simulation.Remove(*this);
}

void RigidBody::OnMoved() {
    // Places written by the simulation aren't news to it. Marked as moves, they would be sent back
    // to Bullet and wake the body in the next step.
    if (!state->moved && IsRunning() && PhysicsWorld::Get().simulation.IsWriting()) return;
    state->moved = true;
}

void RigidBody::OnValidate() {
    MarkChanged();
}

void RigidBody::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_mass));
    visit(FIELD(_drag));
    visit(FIELD(_angularDrag));
    visit(FIELD(_kinematic));
    visit(FIELD(_gravity));
    visit(FIELD(_collisions));
    visit(FIELD(_continuous));
    visit(FIELD(_freezeX));
    visit(FIELD(_freezeY));
    visit(FIELD(_freezeZ));
}

}  // namespace game
