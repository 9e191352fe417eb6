#pragma once

#include <vector>

#include "engine/objects/component.h"
#include "player/bone_id.h"

namespace game {

class Animator;
class BipedMap;
class RigidBody;

// A ragdoll for trying how to push it: a blow is spread over several physics steps. Its object has a BipedMap
// whose bones have bodies, and an animator, which stands it up again.
class TestRagdollController : public Component {
public:
    // The number of steps over which a blow is spread, 1 or more. One more share than that is given: the
    // first comes at once.
    int ImpulseAssignmentUpdates = 1;
    float RigidAngularDrag = 0;

    // Stops everything, then pushes the bone. One without a body gets nothing.
    void Hit(Vector3 impulse, BoneId bone);
    void ResetPosition();

    void OnCreate() override;
    void OnPhysicsStep() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void CollectRigidbodies(const Object& node);
    void PushShare();

    Ref<BipedMap> _bipedMap;
    Ref<Animator> _animator;
    Vector3 _startPosition;
    Quaternion _startRotation;
    std::vector<Ref<RigidBody>> _rigidbodies;
    // The step of the blow. Far beyond the last: nothing to push.
    int _impulseStep = 10000;
    Vector3 _pendingImpulse;
    Ref<RigidBody> _impulseTarget;
};

}  // namespace game
