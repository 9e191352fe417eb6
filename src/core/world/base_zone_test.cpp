#include "core/world/base_zone.h"

#include <gtest/gtest.h>

#include "core/world/main_camera.h"
#include "core/world/transform_hierarchy_util.h"
#include "engine/base/client.h"
#include "engine/physics/box_collider.h"
#include "engine/physics/character_mover.h"

namespace game {
namespace {

class SceneTest : public testing::Test {
protected:
    Client client;
    Client::Scope scope{client};
};

TEST_F(SceneTest, ZonesGivePointsOnTheGround) {
    const Ref<Object> place = Object::Make("zone");
    place->SetLocalScale({10, 2, 10});
    const Ref<BaseZone> zone = place->Add<BaseZone>();
    EXPECT_TRUE(zone->IsInZone({4, 0.5f, 4}));
    EXPECT_FALSE(zone->IsInZone({5.1f, 0, 0}));
    EXPECT_EQ(zone->RandomPosition().y, 1);

    const Ref<Object> ground = Object::Make("ground");
    ground->SetPosition({0, -5, 0});
    ground->SetLocalScale({100, 2, 100});
    ground->Add<BoxCollider>();
    for (int i = 0; i < 20; ++i) {
        const Vector3 point = zone->RandomPoint().position;
        EXPECT_NEAR(point.y, -3.97f, 1e-4f);
        EXPECT_LE(std::abs(point.x), 5);
        EXPECT_LE(std::abs(point.z), 5);
    }
}

TEST_F(SceneTest, NobodyIsPutWhereAPlayerStands) {
    const Ref<Object> ground = Object::Make("ground");
    ground->SetPosition({0, -0.5f, 0});
    ground->SetLocalScale({100, 1, 100});
    ground->Add<BoxCollider>();
    const auto zoneAt = [](float x) {
        const Ref<Object> place = Object::Make("zone");
        place->SetPosition({x, 1.5f, 0});
        place->SetLocalScale({0.1f, 3, 0.1f});
        return place->Add<BaseZone>();
    };
    const Ref<BaseZone> taken = zoneAt(0), free = zoneAt(5);
    const Ref<CharacterMover> player = Object::MakeWith<CharacterMover>("player");
    player->SetCentre({0, 1, 0});
    EXPECT_NEAR(taken->RandomPosition().y, 0.03f, 1e-4f) << "not on a head";
    for (int i = 0; i < 5; ++i) EXPECT_GT(PickSpawnPoint({taken, free, free, free}, 0, 1).position.x, 4);
    EXPECT_NEAR(PickSpawnPoint({taken}, 0, 1).position.x, 0, 0.1f) << "all are taken";
    // Each of two has one of their own.
    EXPECT_NEAR(PickSpawnPoint({free, zoneAt(9)}, 0, 2).position.x, 5, 0.1f);
    EXPECT_NEAR(PickSpawnPoint({free, zoneAt(9)}, 1, 2).position.x, 9, 0.1f);
}

TEST_F(SceneTest, TheLastMainCameraCounts) {
    EXPECT_THROW(MainCamera::Instance(), Exception);
    const Ref<MainCamera> first = Object::MakeWith<MainCamera>("first");
    const Ref<MainCamera> second = Object::MakeWith<MainCamera>("second");
    EXPECT_EQ(MainCamera::Instance(), second);
    Object::DestroyNow(Ref<Object>(&second->GetObject()));
    EXPECT_EQ(MainCamera::Instance(), first);
    Object::DestroyNow(Ref<Object>(&first->GetObject()));
    EXPECT_THROW(MainCamera::Instance(), Exception);
}

TEST_F(SceneTest, LayersReachInactiveObjects) {
    const Ref<Object> model = Object::Make("model");
    const Ref<Object> part = Object::Make("part", Object::Make("slot", model));
    part->Parent()->SetActive(false);
    TransformHierarchyUtil::SetLayerRecursively(*model, 17);
    EXPECT_EQ(part->Layer(), 17);
}

}  // namespace
}  // namespace game
