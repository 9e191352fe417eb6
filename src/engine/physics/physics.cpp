#include "engine/physics/physics.h"

#include "engine/base/client.h"
#include "engine/objects/loop.h"
#include "engine/physics/collider_state.h"
#include "engine/physics/physics_world.h"

namespace game {

PhysicsWorld::PhysicsWorld() {
    Loop::Add(FramePhase::BeforePhysics, [this] { simulation.ShowLastStep(); });
    Loop::Add(FramePhase::Simulate, [this] {
        simulation.Step(Time::PhysicsDelta());
        triggers.Run();
    });
    Loop::Add(FramePhase::AfterPhysics, [this] {
        // Queries find colliders where the simulation has them.
        if (!simulation.IsAtRest()) colliders.Update();
        simulation.ShowBetweenSteps(Time::PhysicsPart());
    });
}

PhysicsWorld& PhysicsWorld::Get() {
    static constinit ClientLocal<PhysicsWorld> world;
    return *world;
}

namespace {

// The way of a query. Beyond this length there is no world.
Double3 WayAlong(Vector3 direction, float length) {
    return Double3(direction).Normalized() * std::min(double(length), 1e6);
}

}  // namespace

std::optional<RayHit> Physics::CastRay(Vector3 origin, Vector3 direction, float length, int mask) {
    if (!(length > 0)) return std::nullopt;
    return PhysicsWorld::Get().colliders.CastRay(origin, WayAlong(direction, length), mask);
}

std::optional<RayHit> Physics::CastLine(Vector3 from, Vector3 to, int mask) {
    return PhysicsWorld::Get().colliders.CastRay(from, Double3(to) - Double3(from), mask);
}

std::optional<RayHit> Physics::CastSphere(Vector3 origin, float radius, Vector3 direction, float length,
                                          int mask) {
    if (!(length > 0)) return std::nullopt;
    return PhysicsWorld::Get().colliders.CastSphere(origin, radius, WayAlong(direction, length), mask);
}

std::vector<Ref<Collider>> Physics::OverlapSphere(Vector3 centre, float radius, int mask) {
    return PhysicsWorld::Get().colliders.OverlapSphere(centre, radius, mask);
}

Vector3 Physics::Gravity() {
    return PhysicsWorld::Get().simulation.gravity;
}
void Physics::SetGravity(Vector3 value) {
    PhysicsWorld::Get().simulation.gravity = value;
}

}  // namespace game
