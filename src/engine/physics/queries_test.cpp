#include <gtest/gtest.h>

#include <random>

#include "engine/base/client.h"
#include "engine/objects/scene.h"
#include "engine/physics/box_collider.h"
#include "engine/physics/capsule_collider.h"
#include "engine/physics/character_mover.h"
#include "engine/physics/mesh_collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/physics/sphere_collider.h"
#include "engine/physics/test_shapes.h"

namespace game {
namespace {

class QueryTest : public testing::Test {
protected:
    // What a ray meets: "wall 4.5", or "nothing".
    static std::string Cast(Vector3 origin, Vector3 direction, float length = 100,
                            int mask = Layers::Everything) {
        return Tell(Physics::CastRay(origin, direction, length, mask));
    }
    static std::string Tell(const std::optional<RayHit>& hit) {
        if (!hit) return "nothing";
        char text[100];
        snprintf(text, sizeof text, "%s %g", hit->collider->GetObject().Name().c_str(),
                 std::round(hit->distance * 1000) / 1000);
        return text;
    }

    Client client;
    Client::Scope scope{client};
};

constexpr Vector3 east{1, 0, 0};

// A box of one metre at x = 5, seen from the origin towards it unless a case says otherwise.
struct QueryCase {
    const char* name;
    std::function<void(BoxCollider& box, Object& object)> change;
    const char* expected;
    Vector3 origin{};
    Vector3 direction = east;
    float length = 100;
    int mask = Layers::Everything;
};

const QueryCase queryCases[] = {
    {"plain", [](BoxCollider&, Object&) {}, "box 4.5"},
    {"any length of direction", [](BoxCollider&, Object&) {}, "box 4.5", {}, {0.01f, 0, 0}},
    {"zero direction", [](BoxCollider&, Object&) {}, "nothing", {}, {}},
    {"zero length", [](BoxCollider&, Object&) {}, "nothing", {}, east, 0},
    {"no number", [](BoxCollider&, Object&) {}, "nothing", {NAN, 0, 0}},
    {"endless", [](BoxCollider&, Object&) {}, "box 4.5", {}, east, INFINITY},
    {"too short", [](BoxCollider&, Object&) {}, "nothing", {}, east, 4.49f},
    {"long enough", [](BoxCollider&, Object&) {}, "box 4.5", {}, east, 4.51f},
    {"from inside", [](BoxCollider&, Object&) {}, "nothing", {5, 0, 0}},
    {"from its surface inward", [](BoxCollider&, Object&) {}, "nothing", {4.5f, 0, 0}},
    {"trigger", [](BoxCollider& box, Object&) { box.SetTrigger(true); }, "box 4.5"},
    {"switched off", [](BoxCollider& box, Object&) { box.SetEnabled(false); }, "nothing"},
    {"off and on",
     [](BoxCollider& box, Object&) {
         box.SetEnabled(false);
         box.SetEnabled(true);
     },
     "box 4.5"},
    {"inactive", [](BoxCollider&, Object& object) { object.SetActive(false); }, "nothing"},
    {"moved", [](BoxCollider&, Object& object) { object.SetPosition({7, 0, 0}); }, "box 6.5"},
    {"moved twice",
     [](BoxCollider&, Object& object) {
         object.SetPosition({7, 3, 0});
         object.SetPosition({8, 0, 0});
     },
     "box 7.5"},
    {"parent moved", [](BoxCollider&, Object& object) { object.Parent()->SetPosition({0, 0.6f, 0}); },
     "nothing"},
    {"turned", [](BoxCollider&, Object& object) { object.SetAngles({0, 45, 0}); }, "box 4.293"},
    {"scaled with its parent",
     [](BoxCollider&, Object& object) { object.Parent()->SetLocalScale({2, 1, 1}); }, "box 9"},
    {"mirrored",
     [](BoxCollider& box, Object& object) {
         box.SetCentre({1, 0, 0});
         object.SetLocalScale({-1, 1, 1});
     },
     "box 3.5"},
    {"reshaped", [](BoxCollider& box, Object&) { box.SetSize({3, 1, 1}); }, "box 3.5"},
    {"destroyed", [](BoxCollider& box, Object&) { Object::DestroyNow(Ref<Component>(&box)); }, "nothing"},
    {"layer seen",
     [](BoxCollider&, Object& object) { object.SetLayer(14); },
     "box 4.5",
     {},
     east,
     100,
     0x4000},
    {"layer not seen",
     [](BoxCollider&, Object& object) { object.SetLayer(14); },
     "nothing",
     {},
     east,
     100,
     1},
    {"highest layer",
     [](BoxCollider&, Object& object) { object.SetLayer(31); },
     "box 4.5",
     {},
     east,
     100,
     INT32_MIN},
};

TEST_F(QueryTest, RaysSeeTheWorldAsItIs) {
    for (const QueryCase& test : queryCases) {
        const Ref<Object> parent = Object::Make("parent");
        const Ref<BoxCollider> box = Object::MakeWith<BoxCollider>("box", parent);
        const Ref<Object> object(&box->GetObject());
        object->SetLocalPosition({5, 0, 0});
        // In the tree where it was, so that the change itself has to be seen.
        EXPECT_EQ(Cast({}, east), "box 4.5");
        test.change(*box, *object);
        EXPECT_EQ(Cast(test.origin, test.direction, test.length, test.mask), test.expected) << test.name;
        Object::DestroyNow(parent);
    }
}

TEST_F(QueryTest, EveryShapeIsHitWhereItsSurfaceIs) {
    const auto make = [](const char* name, float height) {
        const Ref<Object> object = Object::Make(name);
        object->SetPosition({5, height, 0});
        return object;
    };
    make("sphere", 0)->Add<SphereCollider>()->SetRadius(1);
    const Ref<CapsuleCollider> capsule = make("capsule", 10)->Add<CapsuleCollider>();
    capsule->SetDirection(0);
    capsule->SetHeight(4);
    const Ref<CapsuleCollider> ball = make("ball", 20)->Add<CapsuleCollider>();
    ball->SetHeight(0.2f);
    make("mover", 30)->Add<CharacterMover>();
    const Ref<Object> ramp = make("ramp", 40);
    ramp->Add<ShownMesh>()->surface = MakeRamp();
    ramp->Add<MeshCollider>();
    const Ref<Object> hull = make("hull", 50);
    hull->Add<ShownMesh>()->surface = MakeRamp();
    hull->Add<MeshCollider>()->SetConvex(true);

    EXPECT_EQ(Cast({0, 0, 0}, east), "sphere 4");
    EXPECT_EQ(Cast({0, 0.8f, 0}, east), "sphere 4.4");
    EXPECT_EQ(Cast({0, 10, 0}, east), "capsule 3");
    EXPECT_EQ(Cast({6, 12, 0}, {0, -1, 0}), "capsule 1.5");
    EXPECT_EQ(Cast({7.2f, 10, 0}, east), "nothing");
    EXPECT_EQ(Cast({0, 20, 0}, east), "ball 4.5");
    EXPECT_EQ(Cast({0, 30.9f, 0}, east), "mover 4.7");
    // The ramp rises from y = 0 at x = -1 to y = 2 at x = 1.
    for (const float height : {40.0f, 50.0f}) {
        const char* const name = height == 40 ? "ramp" : "hull";
        EXPECT_EQ(Cast({0, height + 1, 0}, east), name + std::string(" 5"));
        EXPECT_EQ(Cast({10, height + 1, 0}, {-1, 0, 0}), name + std::string(" 4"));
        EXPECT_EQ(Cast({5, height + 0.5f, 0}, {0, 1, 0}, 5), "nothing") << "from inside";
        const std::optional<RayHit> hit = Physics::CastRay({5, height + 5, 0}, {0, -1, 0}, 10);
        ASSERT_TRUE(hit);
        EXPECT_NEAR(Vector3::Angle(hit->normal, {-1, 1, 0}), 0, 0.01f);
        EXPECT_NEAR(hit->point.y, height + 1, 1e-4f);
    }
}

// A shot goes on from 0.0001 behind each surface, in float arithmetic, wherever in the world that is. It must
// never meet the same surface again, and looking back it must find the far side.
TEST_F(QueryTest, AShotGoesOnBehindTheSurfaceAlsoFarFromTheOrigin) {
    std::mt19937 random(1);
    std::uniform_real_distribution<float> share(-1, 1);
    const auto vector = [&] { return Vector3{share(random), share(random), share(random)}; };
    for (int i = 0; i < 4000; ++i) {
        const Vector3 middle = Vector3{1000, -1000, 1000} * (i % 2 ? 1.0f : 0.01f) + vector() * 50;
        const Ref<Object> object = Object::Make("wall");
        object->SetPosition(middle);
        object->SetAngles(vector() * 180);
        object->SetLocalScale({0.3f + std::abs(share(random)), 1, 1});
        switch (i % 5) {
            case 0:
                object->Add<BoxCollider>();
                break;
            case 1:
                object->Add<SphereCollider>();
                break;
            case 2:
                object->Add<CapsuleCollider>();
                break;
            default:
                object->Add<ShownMesh>()->surface = MakeRamp();
                object->Add<MeshCollider>()->SetConvex(i % 5 == 3);
        }
        const Vector3 direction = vector().Normalized();
        const Vector3 origin = middle - direction * 5 + vector() * 0.3f;
        const std::optional<RayHit> entry = Physics::CastRay(origin, direction, 300);
        if (entry) {
            const Vector3 behind = entry->point + direction * 0.0001f;
            EXPECT_FALSE(Physics::CastRay(behind, direction, 300)) << i << ": the entry is met again";
            const Vector3 end = origin + direction * 300;
            const std::optional<RayHit> exit =
                Physics::CastRay(end, -direction, Vector3::Distance(entry->point, end));
            // At the very edge the way through may be shorter than a float can tell.
            if (exit) {
                EXPECT_GT(Vector3::Dot(exit->normal, direction), 0);
            } else {
                EXPECT_FALSE(Physics::CastRay(entry->point + direction * 0.01f, -direction, 0.02f)) << i;
            }
        }
        Object::DestroyNow(object);
    }
}

TEST_F(QueryTest, AShotStartsOutsideJustInFrontOfAWall) {
    const Ref<BoxCollider> wall = Object::MakeWith<BoxCollider>("wall");
    for (const float place : {0.0f, 10.0f, 1000.0f}) {
        wall->GetObject().SetPosition({place, 0, 0});
        const float offset = 0.0001f;
        EXPECT_NE(Cast({place - 0.5f - offset, 0, 0}, east), "nothing") << place;
        EXPECT_EQ(Cast({place - 0.5f + offset, 0, 0}, east), "nothing") << place;
    }
}

TEST_F(QueryTest, LinesSpheresAndSingleCollidersFollowTheSameRules) {
    const Ref<BoxCollider> near = Object::MakeWith<BoxCollider>("near");
    const Ref<BoxCollider> far = Object::MakeWith<BoxCollider>("far");
    near->GetObject().SetPosition({5, 0, 0});
    near->GetObject().SetLayer(14);
    far->GetObject().SetPosition({10, 0, 0});

    EXPECT_EQ(Tell(Physics::CastLine({}, {20, 0, 0})), "near 4.5");
    EXPECT_EQ(Tell(Physics::CastLine({}, {20, 0, 0}, 1)), "far 9.5");
    EXPECT_EQ(Tell(Physics::CastLine({}, {4, 0, 0})), "nothing");
    EXPECT_EQ(Tell(Physics::CastLine({3, 3, 3}, {3, 3, 3})), "nothing");

    EXPECT_EQ(Tell(far->CastRay({}, east, 100)), "far 9.5") << "nothing else is in the way";
    EXPECT_EQ(Tell(far->CastRay({}, east, 9)), "nothing");
    far->SetEnabled(false);
    EXPECT_EQ(Tell(far->CastRay({}, east, 100)), "nothing");
    far->SetEnabled(true);

    EXPECT_EQ(Tell(Physics::CastSphere({}, 0.5f, east, 100)), "near 4");
    EXPECT_EQ(Tell(Physics::CastSphere({0, 0.9f, 0}, 0.5f, east, 100)), "near 4.2") << "touches the edge";
    EXPECT_EQ(Tell(Physics::CastSphere({0, 1.1f, 0}, 0.5f, east, 100)), "nothing");
    EXPECT_EQ(Tell(Physics::CastSphere({4.2f, 0, 0}, 0.5f, east, 100)), "far 4.8")
        << "touches the near one at the start";
    EXPECT_EQ(Physics::OverlapSphere({7.5f, 0, 0}, 2.1f).size(), 2u);
    EXPECT_EQ(Physics::OverlapSphere({7.5f, 0, 0}, 2.1f, 1).size(), 1u);
    EXPECT_EQ(Physics::OverlapSphere({5, 0, 0}, 0.1f).size(), 1u) << "within it";
    EXPECT_EQ(Physics::OverlapSphere({7.5f, 0, 0}, 1.9f).size(), 0u);
}

TEST_F(QueryTest, UnsetShapesTakeTheMeshOfTheirObject) {
    const Ref<Object> pistol = Object::Make("pistol");
    const Ref<BoxCollider> box = pistol->Add<BoxCollider>();
    pistol->Add<ShownMesh>()->surface = MakeRamp();
    EXPECT_EQ(box->Centre(), Vector3(0, 1, 0));
    EXPECT_EQ(box->Size(), Vector3(2, 2, 2));
    EXPECT_EQ(pistol->Add<SphereCollider>()->Radius(), 1);

    // Region are those of the moment, also of a collider that is off.
    const Ref<Object> copy = pistol->Clone();
    copy->SetPosition({10, 0, 0});
    copy->SetLocalScale({1, 2, 1});
    const Ref<BoxCollider> copied = copy->Find<BoxCollider>();
    copied->SetEnabled(false);
    EXPECT_EQ(copied->Bounds().Maximum(), Vector3(11, 4, 1));
    copy->SetAngles({0, 0, 90});
    EXPECT_NEAR(copied->Bounds().Minimum().x, 6, 1e-4f);

    const Ref<Object> plain = Object::Make("occluder");
    plain->SetLocalScale({3, 1, 1});
    EXPECT_EQ(plain->Add<BoxCollider>()->Bounds().halfSize, Vector3(1.5f, 0.5f, 0.5f));
}

TEST_F(QueryTest, LayersHaveNumbersNamesAndMasks) {
    EXPECT_EQ(Layers::Number("BulletLayer"), 14);
    EXPECT_EQ(Layers::Name(24), "IgnoreMarkers");
    EXPECT_EQ(Layers::Number("Nowhere"), -1);
    EXPECT_EQ(Layers::Mask({"BulletLayer", "IgnoreMarkers", "Nowhere"}), (1 << 14) | (1 << 24));
    EXPECT_TRUE(Layers::Meet(20, 21));
    EXPECT_FALSE(Layers::Meet(20, 0));
    EXPECT_FALSE(Layers::Meet(9, Layers::PlayerHitbox));
    EXPECT_TRUE(Layers::Meet(Layers::Dropped, 25));
    // The dead lie on the ground alone, which also stands there for bullets.
    EXPECT_TRUE(Layers::Meet(Layers::Fallen, Layers::Default));
    EXPECT_FALSE(Layers::Meet(Layers::Fallen, Layers::Bullet));
}

}  // namespace
}  // namespace game
