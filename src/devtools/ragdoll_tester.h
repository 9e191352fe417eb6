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
    // An object whose direction is that of the hit.
    Ref<Object> HitDirector;
    Ref<TestRagdollController> RagdollController;
    // The rig in whose pose the game's ragdoll falls.
    Ref<game::BipedMap> BipedMap;
    Ref<game::RagdollController> RagdollControl;

    // Hits the ragdoll. Nothing without one of the game.
    void Hit();
    void ResetRagdoll();

    void VisitFields(FieldVisitor& visit) override;
};

}  // namespace game
