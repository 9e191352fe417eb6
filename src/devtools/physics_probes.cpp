/*
 * Two components for watching how a rigid body turns. PhysicsTest acts in every physics step, by
 * setting the rotation directly or by adding torque, and logs the resulting angular velocity;
 * AngularVelocityTest sets a velocity once on request. Both look up their body in OnCreate and
 * expect one on the object.
 */
#include "devtools/physics_probes.h"

#include "core/log/tagged_logger.h"
#include "engine/base/options.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/physics/rigid_body.h"
#include "engine/text/number_text.h"

namespace game {

REGISTER_CLASS(PhysicsTest);
REGISTER_CLASS(AngularVelocityTest);

void PhysicsTest::OnCreate() {
    _rigidbody = Find<RigidBody>();
}

void PhysicsTest::OnPhysicsStep() {
    // Multiplied on the right, so the turn is about the object's own up axis. At a speed of 90 and
    // a step of 0.02 seconds it adds 1.8 degrees.
    if (XRotationEnabled) {
        GetObject().SetRotation(GetObject().Rotation() *
                                Quaternion::AngleAxis(XRotationSpeed * Time::Delta(), Vector3::Up));
    }
    if (YRotationEnabled) _rigidbody->AddTorque(Vector3::Up * YTorque);
    if (ZRotationEnabled) _rigidbody->AddTorque(Vector3::Forward * ZTorque);
    const Vector3 spin = _rigidbody->AngularVelocity();
    LoggerOf<PhysicsTest>().Info("ang vel : (" + ToText(spin.x, "0.0") + ", " + ToText(spin.y, "0.0") + ", " +
                                 ToText(spin.z, "0.0") + ")");
}

void PhysicsTest::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(XRotationEnabled));
    visit(FIELD(XTorque));
    visit(FIELD(XRotationSpeed));
    visit(FIELD(YRotationEnabled));
    visit(FIELD(YTorque));
    visit(FIELD(ZRotationEnabled));
    visit(FIELD(ZTorque));
}

void AngularVelocityTest::OnCreate() {
    _rigidbody = Find<RigidBody>();
}

void AngularVelocityTest::OnFrame() {
    // The exchange clears the flag as it reads it, so one request sets the spin in a single frame
    // and physics has it from then on.
    if (std::exchange(ApplyVelocity, false)) _rigidbody->SetAngularVelocity(Velocity);
}

void AngularVelocityTest::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(ApplyVelocity));
    visit(FIELD(Velocity));
}

static const Sample sample{"spin", "bodies that are turned, spun, and spun with a damper",
                           [] { Scenes::Load("PhysicsTest"); }};

}  // namespace game
