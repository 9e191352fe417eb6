/*
 * Keeps a collider's shape up to date on demand and tells the physics world about changes. A
 * change of form clears one flag and a move clears another; the next call of Shape redoes only
 * what they ask for. Bounds and CastRay go through Shape, so they refresh it first. Enabling
 * enters the collider in the tree and, if it is a trigger, in the triggers; disabling takes it out
 * of both and makes the simulation forget it.
 */
#include "engine/physics/collider.h"

#include "engine/physics/collider_state.h"
#include "engine/physics/physics_material.h"
#include "engine/physics/physics_world.h"
#include "engine/physics/rigid_body.h"

namespace game {

Collider::Collider() : state(std::make_unique<ColliderState>()) {}
Collider::~Collider() = default;

const ColliderShape& Collider::Shape() {
    ColliderShape& shape = state->shape;
    // A new description always needs a new placing, because it starts from an empty shape.
    if (!state->described) {
        state->described = true;
        state->placed = false;
        shape = ColliderShape();
        FillShape(shape);
    }
    if (!state->placed) {
        state->placed = true;
        shape.Place(GetObject());
    }
    return shape;
}

void Collider::SetTrigger(bool value) {
    if (_trigger == value) return;
    if (IsRunning() && _trigger) PhysicsWorld::Get().triggers.Remove(*this);
    _trigger = value;
    if (IsRunning() && _trigger) PhysicsWorld::Get().triggers.Add(*this);
    MarkChanged();
}

void Collider::SetMaterial(const Ref<PhysicsMaterial>& value) {
    _material = value;
    MarkChanged();
}

Box Collider::Bounds() {
    const auto& [low, high] = Shape().bounds;
    // A box is given by its middle and half its size: from 1 to 5 gives 3 and 2.
    return {((low + high) * 0.5).ToVector(), ((high - low) * 0.5).ToVector()};
}

std::optional<RayHit> Collider::CastRay(Vector3 origin, Vector3 direction, float length) {
    double reach = length;
    Double3 normal;
    const Double3 start(origin);
    const Double3 way = Double3(direction).Normalized();
    // Written as negated comparisons so that NaN is refused too.
    if (!IsRunning() || !(length > 0) || !(way.LengthSquared() > 0)) return std::nullopt;
    if (!Shape().CastRay(start, way, reach, normal)) return std::nullopt;
    return RayHit{(start + way * reach).ToVector(), normal.ToVector(), float(reach), Ref<Collider>(this)};
}

Ref<RigidBody> Collider::Body() const {
    // Starts at the collider's own object and passes over bodies that aren't running, so a
    // parent's body may be found instead.
    for (Ref<Object> at(&GetObject()); at; at = at->Parent()) {
        if (Ref<RigidBody> body = at->Find<RigidBody>(); body && body->IsRunning()) return body;
    }
    return nullptr;
}

void Collider::MarkChanged() {
    // Cleared even while switched off, since Bounds may still ask for the shape.
    state->described = false;
    if (!IsRunning()) return;
    PhysicsWorld& world = PhysicsWorld::Get();
    world.colliders.MarkMoved(*this);
    world.simulation.MarkChanged(*this, true);
}

void Collider::OnEnabled() {
    PhysicsWorld& world = PhysicsWorld::Get();
    world.colliders.Add(*this);
    world.simulation.MarkChanged(*this, false);
    if (_trigger) world.triggers.Add(*this);
}

void Collider::OnDisabled() {
    PhysicsWorld& world = PhysicsWorld::Get();
    world.colliders.Remove(*this);
    world.simulation.Forget(*this);
    if (_trigger) world.triggers.Remove(*this);
}

void Collider::OnMoved() {
    if (!IsRunning()) {
        state->placed = false;
        return;
    }
    PhysicsWorld& world = PhysicsWorld::Get();
    // While the simulation is showing, the placed shape and the tree keep what they had.
    if (!world.simulation.IsShowing()) {
        state->placed = false;
        world.colliders.MarkMoved(*this);
    }
    if (world.simulation.IsWriting()) {
        // What a body moves stays where it is in the body. Read, so that the next change is told.
        GetObject().Position();
    } else {
        world.simulation.MarkChanged(*this, false);
    }
}

void Collider::OnValidate() {
    MarkChanged();
}

void Collider::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_trigger));
    visit(FIELD(_material));
}

}  // namespace game
