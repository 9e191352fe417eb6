#include <gtest/gtest.h>

#include <cmath>

#include "core/storage/settings_store.h"
#include "engine/assets/assets.h"
#include "engine/assets/json_record.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/physics/box_collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/camera.h"
#include "modes/player_characters.h"
#include "player/animation/physics_damper.h"
#include "player/hits/hits_message.h"
#include "player/occlusion/occlusion_control.h"
#include "player/ragdoll/ragdoll_controller.h"
#include "player/ragdoll/ragdoll_manager.h"
#include "player/ragdoll/ragdoll_spawn_info.h"
#include "room/room_player.h"

namespace game {
namespace {

class Ragdolls : public testing::Test {
protected:
    Ragdolls() {
        Loop::Step(0);
        const Ref<Object> floor = Object::Make("floor");
        floor->SetPosition({0, -0.5f, 0});
        floor->Add<BoxCollider>()->SetSize({100, 1, 100});
        camera = Object::MakeWith<Camera>("camera");
        camera->GetObject().SetPosition({0, 1, -8});
        OcclusionControl::Instance()->Init(camera);
        victim = Assets::Load<Object>("Characters/Ct/Blue")->Clone()->Find<BipedMap>();
    }
    Ref<RagdollManager> Manager(RagdollSettings settings = {}) {
        const auto characters = [](const char* json) { return FromJson<PlayerCharacters>(json); };
        RagdollManager::Instance()->Init(characters(R"({"character": "Ct", "skins": ["Blue"]})"),
                                         characters(R"({"character": "Tr", "skins": ["Sand"]})"), 2,
                                         settings);
        return RagdollManager::Instance();
    }
    Ref<RagdollController> Kill(int player, BoneId bone = BoneId::Spine2, float impulse = 60,
                                Vector3 way = {0, 0, 1}, Vector3 velocity = {}) {
        HitsMessage hits;
        hits.direction = way;
        hits.hits.resize(1);
        hits.hits[0].Bone = bone;
        hits.hits[0].Impulse = impulse;
        RagdollManager::Instance()->Simulate({player, "Ct_Blue", victim, velocity}, hits, {});
        return RagdollManager::Instance()->GetPlayerRagdoll(player);
    }
    static void Wait(float seconds) {
        for (int i = 0; i < int(seconds * 60 + 0.5f); ++i) Loop::Step(1.0f / 60);
    }
    static float Speed(const Ref<Object>& bone) { return bone->Find<RigidBody>()->Velocity().Length(); }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
    Ref<Camera> camera;
    Ref<BipedMap> victim;
};

TEST_F(Ragdolls, TheDeadFallTheWayTheyWereShotAndLieStill) {
    Manager({false});
    const Ref<RagdollController> ragdoll = Kill(1);
    ASSERT_TRUE(ragdoll);
    const BipedMap& body = *ragdoll->BipedMap();
    EXPECT_NEAR(Vector3::Distance(body.Head->Position(), victim->Head->Position()), 0, 0.01f);
    float highest = 0;
    for (int i = 0; i < 240; ++i) {
        Wait(1.0f / 60);
        for (const Ref<Object>& bone : {body.Head, body.LeftHand, body.RightHand, body.LeftFoot, body.Hip}) {
            highest = std::max(highest, bone->Position().y);
            ASSERT_GT(bone->Position().y, -0.05f) << i;
            ASSERT_LT(Vector3::Distance(bone->Position(), body.Spine1->Position()), 1.2f) << i;
        }
    }
    EXPECT_LT(highest, 2.2f);
    EXPECT_LT(body.Head->Position().y, 0.4f);
    EXPECT_GT(body.Head->Position().z, 0.3f);
    EXPECT_LT(Speed(body.Hip), 0.1f);
    EXPECT_LT(Speed(body.LeftHand), 0.2f);
    EXPECT_EQ(log.Count("error"), 0) << log.Text();
}

TEST_F(Ragdolls, PushesAreSharedAndNeverTooSmall) {
    Manager({false});
    // Without a group of its own a bone takes it all: a third at once, the rest in three steps.
    const Ref<RagdollController> ragdoll = Kill(1, BoneId::Neck, 10, {0, 0, 1});
    const BipedMap& body = *ragdoll->BipedMap();
    const auto momentum = [&](const Ref<Object>& bone) {
        const Ref<RigidBody> of = bone->Find<RigidBody>();
        return of->Velocity() * of->Mass();
    };
    Vector3 all;
    for (const Ref<Object>& bone : {body.Head, body.Spine2, body.Spine1, body.Hip}) all += momentum(bone);
    EXPECT_NEAR(all.Length(), 50.0f / 3, 0.01f);
    EXPECT_NEAR(all.z / all.y, 3, 0.01f);
    EXPECT_GT(momentum(body.Head).Length(), momentum(body.Spine2).Length());

    // What isn't a number pushes nobody, and neither does what has no weight.
    for (const float impulse : {NAN, INFINITY})
        EXPECT_EQ(Speed(Kill(2, BoneId::Head, impulse)->BipedMap()->Head), 0);
    EXPECT_EQ(Speed(Kill(2, BoneId::Head, 60, {NAN, 0, 0})->BipedMap()->Head), 0);
    EXPECT_EQ(Speed(Kill(2, BoneId(77))->BipedMap()->Head), 0);
    // The speed of running is kept, the more so the other way.
    const Vector3 running{0, 0, 5};
    const float along = Speed(Kill(2, BoneId(77), 60, running, running)->BipedMap()->Hip);
    const float against = Speed(Kill(2, BoneId(77), 60, -running, running)->BipedMap()->Hip);
    EXPECT_NEAR(along, 5, 0.01f);
    EXPECT_LT(against, 3);
}

TEST_F(Ragdolls, TheyGoWhenTheirTimeIsOverOrNobodyLooks) {
    const Ref<RagdollManager> manager = Manager();
    EXPECT_TRUE(Kill(1));
    const Ref<RagdollController> second = Kill(1);
    EXPECT_EQ(manager->GetPlayerRagdoll(1), second);
    Wait(2.9f);
    EXPECT_TRUE(manager->GetPlayerRagdoll(1));
    Wait(0.2f);
    EXPECT_FALSE(manager->GetPlayerRagdoll(1));
    EXPECT_EQ(second->GetTeam(), Team::None);

    EXPECT_TRUE(Kill(1));
    camera->GetObject().SetAngles({0, 180, 0});
    Wait(0.1f);
    EXPECT_FALSE(manager->GetPlayerRagdoll(1));
    EXPECT_FALSE(Kill(1));
    camera->GetObject().SetAngles({});
    Wait(0.1f);
    EXPECT_TRUE(Kill(1));
    EXPECT_TRUE(Kill(2));
    EXPECT_FALSE(Kill(3));
    EXPECT_EQ(log.Count("No free ragdoll, please use correct max team size"), 1);
    EXPECT_THROW(RagdollSpawnInfo(1, "Ct_Blue_2", victim, {}), InvalidOperationException);
}

}  // namespace
}  // namespace game
