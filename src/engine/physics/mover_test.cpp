#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/physics/box_collider.h"
#include "engine/physics/character_mover.h"
#include "engine/physics/mesh_collider.h"
#include "engine/physics/test_shapes.h"

namespace game {
namespace {

constexpr float frame = 1.0f / 60;

class MoverTest : public testing::Test {
protected:
    MoverTest() {
        Loop::Step(frame);
        mover = Object::MakeWith<CharacterMover>("player");
        mover->SetCentre({0, 1, 0});
        Box({0, -0.5f, 0}, {100, 1, 100});
    }
    static Ref<Object> Box(Vector3 centre, Vector3 size) {
        const Ref<Object> box = Object::Make("box");
        box->SetPosition(centre);
        box->Add<BoxCollider>()->SetSize(size);
        return box;
    }
    static Ref<Object> Ramp(Vector3 place, Vector3 scale) {
        const Ref<Object> ramp = Object::Make("ramp");
        ramp->SetPosition(place);
        ramp->SetLocalScale(scale);
        ramp->Add<ShownMesh>()->surface = MakeRamp();
        ramp->Add<MeshCollider>();
        return ramp;
    }
    Vector3 Place() const { return mover->GetObject().Position(); }
    void PlaceAt(Vector3 place) { mover->GetObject().SetPosition(place); }
    // Walks as the game does: with the fall of one frame in each move.
    void Walk(Vector3 velocity, float seconds) {
        float fall = 0;
        for (int i = 0; i < int(seconds / frame + 0.5f); ++i) {
            fall = std::min(mover->Velocity().y, 0.0f) - 9.81f * frame;
            mover->Move((velocity + Vector3(0, fall, 0)) * frame);
        }
    }

    Client client;
    Client::Scope scope{client};
    Ref<CharacterMover> mover;
};

TEST_F(MoverTest, FallsStandsAndSlidesAlongWalls) {
    PlaceAt({0, 1, 0});
    Walk({}, 0.1f);
    EXPECT_FALSE(mover->IsGrounded());
    Walk({}, 1);
    EXPECT_TRUE(mover->IsGrounded());
    EXPECT_NEAR(Place().y, 0, 1e-3f);
    EXPECT_NEAR(mover->Velocity().y, 0, 1e-3f);

    Box({3, 1, 0}, {1, 2, 50});
    Walk({4, 0, 3}, 2);
    EXPECT_TRUE(mover->IsGrounded());
    EXPECT_NEAR(Place().x, 2, 1e-3f);
    EXPECT_NEAR(Place().z, 6, 0.01f);
    EXPECT_NEAR(mover->Velocity().x, 0, 1e-3f);
    EXPECT_NEAR(mover->Velocity().z, 3, 1e-3f);

    // In a corner it stands still.
    Box({0, 1, 10}, {50, 2, 1});
    Walk({4, 0, 3}, 3);
    EXPECT_NEAR(Place().z, 9, 1e-3f);
    EXPECT_NEAR(mover->Velocity().Length(), 0, 0.01f);
}

TEST_F(MoverTest, ACeilingEndsTheAscent) {
    Box({0, 3, 0}, {4, 1, 4});
    mover->Move({0, 0.3f, 0});
    EXPECT_FALSE(mover->IsGrounded());
    EXPECT_NEAR(mover->Velocity().y, 0.3f / frame, 0.01f);
    mover->Move({0, 0.3f, 0});
    EXPECT_NEAR(Place().y, 0.5f, 1e-3f);
    mover->Move({0.01f, 0.1f, 0});
    EXPECT_LT(mover->Velocity().y, 0.05f);
    EXPECT_NEAR(Place().x, 0.01f, 1e-4f);
}

TEST_F(MoverTest, AMoveOfNothingKeepsTheGround) {
    PlaceAt({0, 0.5f, 0});
    Walk({}, 1);
    const Vector3 before = Place();
    mover->Move({});
    EXPECT_TRUE(mover->IsGrounded());
    EXPECT_EQ(Place(), before);
    EXPECT_EQ(mover->Velocity(), Vector3::Zero);
}

TEST_F(MoverTest, PlacingIsATeleport) {
    Box({5, 1, 0}, {1, 2, 50});
    PlaceAt({8, 0, 0});
    EXPECT_EQ(Place(), Vector3(8, 0, 0));
    mover->Move({1, 0, 0});
    EXPECT_NEAR(Place().x, 9, 1e-4f);
    // Sunk in a little, it comes out again.
    PlaceAt({8, -0.1f, 0});
    mover->Move({0, -0.01f, 0});
    EXPECT_NEAR(Place().y, 0, 1e-3f);
}

TEST_F(MoverTest, GetsPastWhoeverStandsWithin) {
    Object::MakeWith<CharacterMover>("other")->SetCentre({0, 1, 0});
    PlaceAt({0, 0, -0.3f});
    Walk({0, 0, 4}, 1);
    EXPECT_GT(Place().x, 0.5f);
    EXPECT_GT(Place().z, 2);
    // Between walls there is no way round.
    for (const float side : {-1.1f, 1.1f}) Box({side, 1, 0}, {1, 2, 50});
    PlaceAt({0, 0, -0.3f});
    Walk({0, 0, 4}, 1);
    EXPECT_GT(Place().z, 2);
}

TEST_F(MoverTest, ClimbsStepsAndSlopesButNoWalls) {
    struct Case {
        const char* name;
        std::function<void()> build;
        // Where it is after three seconds towards +x at 3 m/s.
        float x, y;
    };
    const Case cases[] = {
        {"stairs",
         [] {
             for (int i = 0; i < 10; ++i) Box({5.5f + i * 0.3f, 0.1f + i * 0.1f, 0}, {9, 0.2f + i * 0.2f, 4});
         },
         9, 2},
        {"a high step", [] { Box({5.5f, 0.3f, 0}, {9, 0.6f, 4}); }, 0.5f, 0},
        {"a step under a low ceiling",
         [] {
             Box({5.5f, 0.1f, 0}, {9, 0.2f, 4});
             Box({0, 3, 0}, {30, 2, 30});
         },
         0.6f, 0},
        {"a slope of 27 degrees", [] { Ramp({6, 0, 0}, {4, 2, 4}); }, 9, 3.5f},
        {"a slope of 63 degrees", [] { Ramp({4, 0, 0}, {1, 2, 4}); }, 2.7f, 0},
        {"a kerb", [] { Box({5.5f, 0.05f, 0}, {9, 0.1f, 4}); }, 9, 0.1f},
    };
    for (const Case& test : cases) {
        const Ref<Object> before = Object::Make("before");
        test.build();
        PlaceAt({});
        Walk({3, 0, 0}, 3);
        EXPECT_NEAR(Place().x, test.x, 0.1f) << test.name;
        EXPECT_NEAR(Place().y, test.y, 0.1f) << test.name;
        EXPECT_TRUE(mover->IsGrounded()) << test.name;
        const std::vector<Ref<Object>> roots = Scenes::Active().Roots();
        for (size_t i = before->SiblingIndex(); i < roots.size(); ++i) Object::DestroyNow(roots[i]);
    }
}

TEST_F(MoverTest, SlidesDownWhatIsTooSteepToStandOn) {
    Ramp({4, 0, 0}, {1, 2, 4});
    PlaceAt({4, 3, 0});
    Walk({}, 0.5f);
    EXPECT_FALSE(mover->IsGrounded());
    Walk({0, -3, 0}, 2);
    EXPECT_TRUE(mover->IsGrounded());
    EXPECT_NEAR(Place().y, 0, 0.01f);
}

TEST_F(MoverTest, StandsAtALedgeAndFallsPastIt) {
    Box({0, 0.5f, 0}, {2, 1, 2});
    PlaceAt({0, 1, 0});
    Walk({1, 0, 0}, 1.3f);
    EXPECT_TRUE(mover->IsGrounded());
    const Vector3 ledge = Place();
    Walk({}, 1);
    EXPECT_NEAR(Vector3::Distance(Place(), ledge), 0, 0.01f) << "it doesn't slip off by itself";
    Walk({1, 0, 0}, 1);
    EXPECT_NEAR(Place().y, 0, 0.01f);
}

TEST_F(MoverTest, PlayersBlockEachOtherButCanGoApart) {
    const Ref<CharacterMover> other = Object::MakeWith<CharacterMover>("other");
    other->SetCentre({0, 1, 0});
    other->GetObject().SetPosition({2, 0, 0});
    Walk({3, 0, 0}, 1);
    EXPECT_NEAR(Place().x, 1, 0.01f);
    PlaceAt({1.7f, 0, 0});
    Walk({-3, 0, 0}, 0.5f);
    EXPECT_NEAR(Place().x, 0.2f, 0.01f);
}

}  // namespace
}  // namespace game
