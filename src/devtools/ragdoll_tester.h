#pragma once

#include "engine/objects/component.h"
#include "player/bone_id.h"

namespace game {

class BipedMap;
class RagdollController;
class TestRagdollController;

// Lets the game's own ragdoll fall, and stands the one for trials up again.
class RagdollTester : public Component {
public:
    BoneId TargetBone = BoneId::Spine2;
    float TargetImpulse = 0;
    // It is hit the way that this one looks.
    Ref<Object> HitDirector;
    Ref<TestRagdollController> RagdollController;
    // In whose pose the game's ragdoll falls.
    Ref<game::BipedMap> BipedMap;
    Ref<game::RagdollController> RagdollControl;

    // Nothing without a ragdoll of the game.
    void Hit();
    void ResetRagdoll();

    void VisitFields(FieldVisitor& visit) override;
};

}  // namespace game
