#include "player/animation/physics_damper.h"

#include <algorithm>

#include "engine/objects/loop.h"
#include "engine/physics/rigid_body.h"

namespace game {

REGISTER_CLASS(PhysicsDamper);

void PhysicsDamper::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(ParentRigidbody));
    visit(FIELD(DamperCurve));
    visit(FIELD(Mult));
}

void PhysicsDamper::OnPhysicsStep() {
    const Ref<RigidBody> body = Find<RigidBody>();
    Vector3 spin = body->AngularVelocity();
    if (ParentRigidbody) spin -= ParentRigidbody->AngularVelocity();
    const float speed = spin.Length();
    if (speed <= 0.00001f) return;
    // The spin never turns the other way.
    const float lost = std::min(speed, DamperCurve(speed) * Time::PhysicsDelta() * Mult);
    body->AddAngularVelocity(spin * (-lost / speed));
}

}  // namespace game
