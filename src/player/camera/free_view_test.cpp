#include "player/camera/free_view.h"

#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/objects/object.h"
#include "engine/physics/box_collider.h"
#include "engine/physics/physics.h"

namespace game {
namespace {

void Wall(Vector3 middle, Vector3 size, int layer = Layers::Bullet) {
    const Ref<Object> wall = Object::Make("Wall");
    wall->SetLayer(layer);
    wall->SetPosition(middle);
    wall->Add<BoxCollider>()->SetSize(size);
}

TEST(FreeView, LooksPastWalls) {
    Client client;
    const Client::Scope scope(client);
    const Vector3 face{0, 1.5f, 0}, north{0, 0, 1};
    EXPECT_EQ(FreeView::FindWay(face, north, 2), north);
    EXPECT_EQ(FreeView::StopBeforeWall(face, face + north * 2), face + north * 2);

    // Somebody stands where the camera would be.
    Wall({0, 1, 2.2f}, {0.4f, 1.8f, 0.4f}, Layers::PlayerHitbox);
    EXPECT_GT(Vector3::Distance(face + FreeView::FindWay(face, north, 2) * 2, {0, 1.5f, 2.2f}), 0.7f);

    // Close before it, and as wide as the view to both sides.
    Wall({0, 1.5f, 1}, {3, 3, 0.2f});
    EXPECT_NEAR(FreeView::StopBeforeWall(face, face + north * 2).z, 0.6f, 0.01f);
    const Vector3 way = FreeView::FindWay(face, north, 2);
    EXPECT_FALSE(Physics::CastRay(face, way, 2, Layers::MaskOf(Layers::Bullet)));
    EXPECT_GT(way.z, 0) << "no farther round than need be";

    // In a narrow yard the longest way is the best.
    Wall({0, 1.5f, -1.5f}, {3, 3, 0.2f}), Wall({1.3f, 1.5f, 0}, {0.2f, 3, 4}),
        Wall({-1.3f, 1.5f, 0}, {0.2f, 3, 4});
    const Vector3 place = FreeView::StopBeforeWall(face, face + FreeView::FindWay(face, north, 2) * 2);
    EXPECT_GT(Vector3::Distance(face, place), 1);
}

}  // namespace
}  // namespace game
