/*
 * Gathers the bodies from the hip downwards on creation, and remembers where the object stood. Hit
 * stops those bodies and gives one bone the first share of an impulse; the physics steps that
 * follow give the other shares.
 */
#include "devtools/test_ragdoll_controller.h"

#include <algorithm>

#include "core/world/component_extensions.h"
#include "engine/animation/animator.h"
#include "engine/physics/rigid_body.h"
#include "player/biped_map.h"

namespace game {

REGISTER_CLASS(TestRagdollController);

void TestRagdollController::OnCreate() {
    _bipedMap = GetRequiredComponent<BipedMap>(*this);
    _animator = GetRequiredComponent<Animator>(*this);
    _startPosition = GetObject().Position();
    _startRotation = GetObject().Rotation();
    CollectRigidbodies(*_bipedMap->Hip);
}

// Takes the node itself, then everything below it. The drag is set here, so a later change of
// RigidAngularDrag doesn't reach these bodies.
void TestRagdollController::CollectRigidbodies(const Object& node) {
    if (const Ref<RigidBody> body = node.Find<RigidBody>()) {
        body->SetAngularDrag(RigidAngularDrag);
        _rigidbodies.push_back(body);
    }
    for (const Ref<Object>& child : node.Children()) CollectRigidbodies(*child);
}

void TestRagdollController::Hit(Vector3 impulse, BoneId bone) {
    for (const Ref<RigidBody>& body : _rigidbodies) {
        body->SetAngularVelocity({});
        body->SetVelocity({});
    }
    const Ref<Object>& target = _bipedMap->GetBone(bone);
    const Ref<RigidBody> body = target ? target->Find<RigidBody>() : nullptr;
    if (!body) return;
    // A new blow starts the count again and replaces what was left of the last one. PushShare
    // reads these fields, so they are set first.
    _impulseStep = 0;
    _pendingImpulse = impulse;
    _impulseTarget = body;
    PushShare();
}

void TestRagdollController::PushShare() {
    // With 4 updates an impulse of 100 comes in shares of 25. The max keeps 0 updates from
    // dividing by zero.
    _impulseTarget->AddImpulse(_pendingImpulse / float(std::max(1, ImpulseAssignmentUpdates)));
}

void TestRagdollController::OnPhysicsStep() {
    if (_impulseStep >= std::max(1, ImpulseAssignmentUpdates)) return;
    PushShare();
    ++_impulseStep;
}

void TestRagdollController::ResetPosition() {
    GetObject().SetPosition(_startPosition);
    GetObject().SetRotation(_startRotation);
    _animator->SetEnabled(true);
}

void TestRagdollController::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(ImpulseAssignmentUpdates));
    visit(FIELD(RigidAngularDrag));
}

}  // namespace game
