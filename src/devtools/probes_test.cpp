/*
 * Checks two development tools on real engine objects, each inside a client of its own. One test
 * follows a body's velocity while TestRagdollController hands out an impulse in shares; the other
 * fires more shots at the recoil range than it has marks.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "devtools/recoil_config_tool.h"
#include "devtools/test_ragdoll_controller.h"
#include "engine/animation/animator.h"
#include "engine/objects/loop.h"
#include "engine/physics/box_collider.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "player/biped_map.h"
#include "player/hits/damage_calculator.h"
#include "player/hits/surface_mark_trigger.h"

namespace game {
namespace {

TEST(TestRagdollController, GivesTheFirstShareAtOnceAndOneInEachStep) {
    Client client;
    Client::Scope scope(client);
    const Ref<Object> character = Object::Make("Character");
    character->Add<Animator>();
    const Ref<Object> hip = Object::Make("Hip", character);
    hip->Add<BoxCollider>();
    const Ref<RigidBody> body = hip->Add<RigidBody>();
    // Without this, falling would add to the velocity that the test compares.
    body->SetGravity(false);
    character->Add<BipedMap>()->Hip = hip;
    const Ref<TestRagdollController> ragdoll = character->Add<TestRagdollController>();
    ragdoll->ImpulseAssignmentUpdates = 4;
    const auto wait = [] {
        for (int i = 0; i < 30; ++i) Loop::Step(Time::PhysicsDelta());
    };
    wait();
    EXPECT_EQ(body->Velocity(), Vector3());
    ragdoll->Hit({0, 0, 4}, BoneId::Hip);
    // The impulse of 4 is split by 4 updates, so the first share is 1.
    EXPECT_FLOAT_EQ(body->Velocity().z, 1);
    wait();
    // The immediate share and four more in the physics steps make 5, not 4. The 30 steps are more
    // than they need.
    EXPECT_NEAR(body->Velocity().z, 5, 0.001f);
    // There is no such bone, but the others stop.
    ragdoll->Hit({0, 0, 4}, BoneId::Head);
    EXPECT_EQ(body->Velocity(), Vector3());
}

TEST(RecoilConfigTool, TheOldestMarkGoesToTheNextShot) {
    Client client;
    Client::Scope scope(client);
    const Ref<RecoilConfigTool> range = RecoilConfigTool::Make();
    const auto target = range->GetObject().FindInChildren<SurfaceMarkTrigger>();
    // Each shot lands at its own x, so a mark's position tells which shot it belongs to. Shot 101
    // is one more than the 100 marks.
    for (int i = 1; i <= 101; ++i) {
        RayHit hit;
        hit.point = {float(i), 0, 0};
        target->OnHit(hit, 10, DamageCalculator(0, 0, 0, {}));
    }
    std::vector<float> places;
    for (const Ref<Object>& mark : target->GetObject().Children()) {
        // The pattern that the marks are cloned from is a child of the target too, but stays
        // inactive, so it isn't counted.
        if (mark->IsActive()) places.push_back(std::round(mark->Position().x));
    }
    ASSERT_EQ(places.size(), 100u);
    // Children keep the order of the marks: the first has moved from shot 1 to shot 101, the
    // second still shows shot 2.
    EXPECT_EQ(places[0], 101);
    EXPECT_EQ(places[1], 2);
}

}  // namespace
}  // namespace game
