#include <benchmark/benchmark.h>
#include <btBulletCollisionCommon.h>

#include <random>

#include "engine/base/client.h"
#include "engine/objects/loop.h"
#include "engine/physics/box_collider.h"
#include "engine/physics/capsule_collider.h"
#include "engine/physics/character_mover.h"
#include "engine/physics/mesh_collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/physics/sphere_collider.h"
#include "engine/physics/test_shapes.h"

namespace game {
namespace {

struct Capsule {
    Vector3 place;
    Vector3 angles;
    float radius;
    float height;
};

// A level of 400 boxes and a hilly ground of 20,000 triangles, and the 19 hitboxes of each of 10 players.
struct Layout {
    std::vector<Box> boxes;
    std::vector<Capsule> hitboxes;
    Ref<TestSurface> ground = MakeRef<TestSurface>();
    std::vector<std::pair<Vector3, Vector3>> rays;

    Layout() {
        std::mt19937 random(1);
        std::uniform_real_distribution<float> share(0, 1);
        const auto place = [&] {
            return Vector3{share(random) * 100, share(random) * 3, share(random) * 100};
        };
        for (int i = 0; i < 400; ++i) {
            boxes.push_back({place(), {share(random) * 2, share(random) * 2, share(random) * 2}});
        }
        for (int player = 0; player < 10; ++player) {
            const Vector3 feet = place();
            for (int bone = 0; bone < 19; ++bone) {
                const Vector3 at =
                    feet + Vector3{share(random) * 0.6f, share(random) * 1.8f, share(random) * 0.6f};
                hitboxes.push_back({at, place() * 10, 0.08f, 0.4f});
            }
        }
        constexpr int size = 100;
        for (int z = 0; z <= size; ++z) {
            for (int x = 0; x <= size; ++x)
                ground->vertices.push_back({float(x), share(random) * 0.2f, float(z)});
        }
        for (int z = 0; z < size; ++z) {
            for (int x = 0; x < size; ++x) {
                const int at = z * (size + 1) + x;
                for (const int corner : {at, at + size + 1, at + 1, at + 1, at + size + 1, at + size + 2}) {
                    ground->triangles.push_back(corner);
                }
            }
        }
        // Half of the shots are aimed at players.
        for (int i = 0; i < 1000; ++i) {
            const Vector3 from = place() + Vector3(0, 1, 0);
            const Vector3 to = i % 2 ? place() : hitboxes[i % hitboxes.size()].place;
            rays.emplace_back(from, (to - from).Normalized());
        }
    }
};

void RaysByQuery(benchmark::State& state) {
    Client client;
    Client::Scope scope(client);
    const Layout layout;
    const auto make = [](Vector3 place) {
        const Ref<Object> object = Object::Make("thing");
        object->SetPosition(place);
        return object;
    };
    for (const Box& box : layout.boxes) make(box.centre)->Add<BoxCollider>()->SetSize(box.halfSize * 2);
    for (const Capsule& hitbox : layout.hitboxes) {
        const Ref<Object> object = make(hitbox.place);
        object->SetAngles(hitbox.angles);
        const Ref<CapsuleCollider> capsule = object->Add<CapsuleCollider>();
        capsule->SetTrigger(true);
        capsule->SetRadius(hitbox.radius);
        capsule->SetHeight(hitbox.height);
    }
    make({})->Add<MeshCollider>()->SetMesh(layout.ground);
    int hits = 0;
    for (auto _ : state) {
        hits = 0;
        for (const auto& [from, direction] : layout.rays)
            hits += Physics::CastRay(from, direction, 300).has_value();
    }
    state.counters["hits"] = hits;
}
BENCHMARK(RaysByQuery)->Unit(benchmark::kMicrosecond);

// The casts of RaysByQuery, made on Bullet directly.
void RaysByBullet(benchmark::State& state) {
    const Layout layout;
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher(&configuration);
    btDbvtBroadphase broadphase;
    btCollisionWorld world(&dispatcher, &broadphase, &configuration);
    std::vector<std::unique_ptr<btCollisionShape>> shapes;
    std::vector<std::unique_ptr<btCollisionObject>> objects;
    const auto add = [&](btCollisionShape* shape, Vector3 place, const Quaternion& turn) {
        shapes.emplace_back(shape);
        objects.push_back(std::make_unique<btCollisionObject>());
        objects.back()->setCollisionShape(shape);
        objects.back()->setWorldTransform(
            btTransform({turn.x, turn.y, turn.z, turn.w}, {place.x, place.y, place.z}));
        world.addCollisionObject(objects.back().get());
    };
    for (const Box& box : layout.boxes) {
        add(new btBoxShape({box.halfSize.x, box.halfSize.y, box.halfSize.z}), box.centre, {});
    }
    for (const Capsule& hitbox : layout.hitboxes) {
        add(new btCapsuleShape(hitbox.radius, hitbox.height - 2 * hitbox.radius), hitbox.place,
            Quaternion::Euler(hitbox.angles));
    }
    btTriangleMesh mesh;
    const auto corner = [&](size_t i) {
        const Vector3 v = layout.ground->vertices[layout.ground->triangles[i]];
        return btVector3(v.x, v.y, v.z);
    };
    for (size_t i = 0; i < layout.ground->triangles.size(); i += 3) {
        mesh.addTriangle(corner(i), corner(i + 1), corner(i + 2));
    }
    add(new btBvhTriangleMeshShape(&mesh, true), {}, {});
    int hits = 0;
    for (auto _ : state) {
        hits = 0;
        for (const auto& [from, direction] : layout.rays) {
            const btVector3 start(from.x, from.y, from.z);
            const btVector3 end = start + btVector3(direction.x, direction.y, direction.z) * 300;
            btCollisionWorld::ClosestRayResultCallback nearest(start, end);
            world.rayTest(start, end, nearest);
            hits += nearest.hasHit();
        }
    }
    state.counters["hits"] = hits;
    for (const auto& object : objects) world.removeCollisionObject(object.get());
}
BENCHMARK(RaysByBullet)->Unit(benchmark::kMicrosecond);

// One 60 Hz step of 10 movers that walk among walls and 20 bodies that tumble in a heap. Time is that of the
// whole frame.
void MoversAndBodies(benchmark::State& state) {
    Client client;
    Client::Scope scope(client);
    Time::SetPhysicsDelta(1.0f / 60);
    const Layout layout;
    const auto make = [](Vector3 place) {
        const Ref<Object> object = Object::Make("thing");
        object->SetPosition(place);
        return object;
    };
    for (const Box& box : layout.boxes) make(box.centre)->Add<BoxCollider>()->SetSize(box.halfSize * 2);
    make({})->Add<MeshCollider>()->SetMesh(layout.ground);
    std::vector<Ref<CharacterMover>> movers;
    for (int i = 0; i < 10; ++i) movers.push_back(make({10.0f + i * 8, 5, 50})->Add<CharacterMover>());
    std::vector<Ref<RigidBody>> bodies;
    for (int i = 0; i < 20; ++i) {
        const Ref<Object> object = make({50 + i % 4 * 0.5f, 4.0f + i / 4, 50});
        object->Add<BoxCollider>()->SetSize({0.6f, 0.3f, 0.3f});
        bodies.push_back(object->Add<RigidBody>());
    }
    int frame = 0;
    for (auto _ : state) {
        // Never asleep.
        if (++frame % 60 == 0) {
            for (const Ref<RigidBody>& body : bodies) body->AddImpulse({0, 3, 0});
        }
        const float turn = frame * 0.01f;
        for (size_t i = 0; i < movers.size(); ++i) {
            movers[i]->Move(Vector3(std::sin(turn + i), -0.5f, std::cos(turn + i)) * (5.0f / 60));
        }
        Loop::Step(1.0f / 60);
    }
}
BENCHMARK(MoversAndBodies)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
