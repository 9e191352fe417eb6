/*
 * Moves rigid bodies with Bullet and carries state between its objects and the game's. Changes to
 * colliders, bodies and joints are marked as they happen and taken over at the start of Step. Step
 * then hands forces and velocities to Bullet, advances the world, draws joints together, writes
 * places and speeds back and at last reports new contacts. Solid colliders that belong to a body
 * become parts of its shape, the others fixed objects of their own. The bodies moved last stay
 * listed, so that ShowBetweenSteps can blend their places.
 */
#include "engine/physics/simulation.h"

#include <btBulletDynamicsCommon.h>

#include <algorithm>
#include <unordered_map>

#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/physics/body_state.h"
#include "engine/physics/bullet_convert.h"
#include "engine/physics/character_joint.h"
#include "engine/physics/character_mover.h"
#include "engine/physics/collider_state.h"
#include "engine/physics/physics_material.h"
#include "engine/physics/rigid_body.h"

namespace game {

namespace {

// What the pointer of a Bullet object refers to.
enum Owner { ofCollider, ofBody };

// Bullet would multiply the two: 0.4 and 0.8 give 0.6 here, where the product would be 0.32.
btScalar MeanFriction(const btCollisionObject* a, const btCollisionObject* b) {
    return (a->getFriction() + b->getFriction()) / 2;
}
btScalar MeanBounciness(const btCollisionObject* a, const btCollisionObject* b) {
    return (a->getRestitution() + b->getRestitution()) / 2;
}
// Bullet has one rule for the process.
[[maybe_unused]] const bool rulesSet = [] {
    // Seconds for which a body hardly moves before it sleeps.
    gDeactivationTime = 0.4f;
    gCalculateCombinedFrictionCallback = &MeanFriction;
    gCalculateCombinedRestitutionCallback = &MeanBounciness;
    return true;
}();

// Things of the level don't look at each other.
struct PairFilter : btOverlapFilterCallback {
    // Looks ahead for what stops fast bodies. Other bodies seem to stand still then: of two that are dropped
    // in one place each would hold up the other, in the air and for ever.
    bool isSweeping = false;

    // Both sides must first accept each other's layers. After that two fixed or kinematic things
    // make no pair. While sweeping exactly one side must be fixed, so two moving bodies, false and
    // false, are left out as well.
    bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override {
        if (!(a->m_collisionFilterGroup & b->m_collisionFilterMask) ||
            !(b->m_collisionFilterGroup & a->m_collisionFilterMask)) {
            return false;
        }
        const bool isFixed = static_cast<btCollisionObject*>(a->m_clientObject)->isStaticOrKinematicObject();
        const bool isOtherFixed =
            static_cast<btCollisionObject*>(b->m_clientObject)->isStaticOrKinematicObject();
        return isSweeping ? isFixed != isOtherFixed : !isFixed || !isOtherFixed;
    }
};

// Bullet asks the same filter for ordinary pairs and for the sweeps of integrateTransforms. The
// switch is on during that call alone, so moving bodies still collide with each other.
class World : public btDiscreteDynamicsWorld {
public:
    World(btDispatcher* dispatcher, btBroadphaseInterface* broadphase, btConstraintSolver* solver,
          btCollisionConfiguration* configuration, PairFilter& filter)
        : btDiscreteDynamicsWorld(dispatcher, broadphase, solver, configuration), filter(filter) {}

protected:
    void integrateTransforms(btScalar seconds) override {
        filter.isSweeping = true;
        btDiscreteDynamicsWorld::integrateTransforms(seconds);
        filter.isSweeping = false;
    }

private:
    PairFilter& filter;
};

// Bullet keeps pairs for a while that have parted, and would look closely at each of them in every step.
void LookAtPair(btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info) {
    const btBroadphaseProxy& a = *pair.m_pProxy0;
    const btBroadphaseProxy& b = *pair.m_pProxy1;
    if (TestAabbAgainstAabb2(a.m_aabbMin, a.m_aabbMax, b.m_aabbMin, b.m_aabbMax)) {
        btCollisionDispatcher::defaultNearCallback(pair, dispatcher, info);
    } else if (pair.m_algorithm) {
        // The memory belongs to the dispatcher, so the destructor is called by hand and the memory
        // given back. The pointer must become null, or Bullet would free the algorithm again with
        // the pair.
        pair.m_algorithm->~btCollisionAlgorithm();
        dispatcher.freeCollisionAlgorithm(pair.m_algorithm);
        pair.m_algorithm = nullptr;
    }
}

void SetMaterial(btCollisionObject& object, const Ref<PhysicsMaterial>& material) {
    static const PhysicsMaterial plain;
    const PhysicsMaterial& used = material ? *material : plain;
    object.setFriction(used._friction);
    object.setRestitution(used._bounciness);
}

bool IsSolid(Collider& collider) {
    return collider.IsRunning() && !collider.IsTrigger() && !dynamic_cast<CharacterMover*>(&collider) &&
           collider.Shape().IsSomewhere();
}

// Where a collider's shape lies in the space of the body's object, in world lengths.
Frame PlaceIn(const Object& object, const ColliderShape& shape) {
    return Frame(object.Position(), object.Rotation()).In(shape.frame);
}

bool IsSame(const Frame& a, const Frame& b) {
    // The limit applies to squared lengths: a shift of up to about 0.03 millimetres counts as the
    // same place. The third axis follows from the two compared.
    constexpr double little = 1e-9;
    return (a.origin - b.origin).LengthSquared() < little && (a.x - b.x).LengthSquared() < little &&
           (a.y - b.y).LengthSquared() < little;
}

int Depth(const Object& object) {
    int depth = 0;
    for (Ref<Object> at = object.Parent(); at; at = at->Parent()) ++depth;
    return depth;
}

}  // namespace

Simulation::Simulation()
    : configuration(std::make_unique<btDefaultCollisionConfiguration>()),
      dispatcher(std::make_unique<btCollisionDispatcher>(configuration.get())),
      broadphase(std::make_unique<btDbvtBroadphase>()),
      solver(std::make_unique<btSequentialImpulseConstraintSolver>()),
      filter(std::make_unique<PairFilter>()),
      world(std::make_unique<World>(dispatcher.get(), broadphase.get(), solver.get(), configuration.get(),
                                    static_cast<PairFilter&>(*filter))) {
    broadphase->getOverlappingPairCache()->setOverlapFilterCallback(filter.get());
    dispatcher->setNearCallback(&LookAtPair);
    // Bullet then refreshes the boxes of active objects alone, which spares the sleeping level. In
    // return, code that moves a sleeping object must call updateSingleAabb.
    world->setForceUpdateAllAabbs(false);
    // Twice the usual, for the many joints of ragdolls.
    world->getSolverInfo().m_numIterations = 20;
}

Simulation::~Simulation() = default;

void Simulation::Step(float seconds) {
    // Without bodies there is nothing to move, and the level need not be built.
    if (bodies.Items().empty() || !(seconds > 0)) return;
    TakeChanges();
    const bool pulled = std::exchange(lastGravity, gravity) != gravity;
    for (RigidBody* body : bodies.Items()) {
        body->state->pulled |= pulled;
        Push(*body, seconds);
    }
    if (std::ranges::any_of(bodies.Items(), [](const RigidBody* body) {
            return body->state->simulated && !body->_kinematic;
        })) {
        // With 0 substeps Bullet takes the whole time as a single step and saves up no remainder.
        world->stepSimulation(seconds, 0);
        for (const CharacterJoint* joint : joints.Items()) Project(*joint);
        WriteBack();
        ReportContacts();
    } else {
        moving.clear();
        // Bullet keeps the contacts it foresaw until it steps again, also those of bodies that have gone.
        touching.clear();
        // Nothing can move. The way that the others make meanwhile is no speed for those whom they meet next.
        for (const RigidBody* body : bodies.Items()) {
            if (body->state->simulated)
                body->state->body->setInterpolationWorldTransform(body->state->body->getWorldTransform());
        }
    }
}

// --- taking over what the game has changed ---

void Simulation::MarkChanged(Collider& collider, bool reshaped) {
    // One that is off tells nobody when it goes.
    if (!collider.IsRunning()) return;
    ColliderState& state = *collider.state;
    // Noted before the test below, since a collider that is queued already may only now have
    // changed its shape.
    state.reshaped |= reshaped;
    // The index in the queue, below zero while it isn't queued; so a collider stands there once,
    // however often it changes.
    if (state.changedPlace >= 0) return;
    state.changedPlace = int(changed.size());
    changed.push_back(&collider);
}

void Simulation::Forget(Collider& collider) {
    ColliderState& state = *collider.state;
    // The slot is emptied, not erased, since other colliders hold indices into the queue.
    // TakeChanges skips it.
    if (state.changedPlace >= 0) changed[std::exchange(state.changedPlace, -1)] = nullptr;
    LeaveBody(collider);
    RemoveFixed(collider);
    std::erase_if(touching, [&](const ColliderPair& pair) {
        return pair.first == &collider || pair.second == &collider;
    });
}

void Simulation::LeaveBody(Collider& collider) {
    RigidBody* const owner = std::exchange(collider.state->owner, nullptr);
    if (!owner) return;
    owner->state->changed = true;
    // Its shape stays a part until the body is built again.
    for (BodyState::Part& part : owner->state->parts) {
        if (part.collider == &collider) part.collider = nullptr;
    }
}

// Colliders on and below the object may so far stand in the world as fixed objects. Marking them
// lets Take turn them into parts.
void Simulation::Add(RigidBody& body) {
    bodies.Add(body, body.state->listPlace);
    body.state->changed = true;
    for (const Ref<Collider>& collider : body.GetObject().FindAllInChildren<Collider>())
        MarkChanged(*collider, false);
}

// Joints go first, as their constraints refer to Bullet's body. The colliders are marked, so that
// the next step makes them fixed objects or gives them to another body. Bullet's body stays in the
// state, for Add to have it rebuilt.
void Simulation::Remove(RigidBody& body) {
    bodies.Remove(body.state->listPlace);
    std::erase(moving, &body);
    for (CharacterJoint* joint : joints.Items()) {
        if (joint->GetObject().Find<RigidBody>() == &body || joint->ConnectedBody() == &body) Release(*joint);
    }
    Leave(body);
    BodyState& state = *body.state;
    for (const BodyState::Part& part : state.parts) {
        if (!part.collider) continue;
        // Cleared here as well, because MarkChanged returns at once for a collider that is off.
        part.collider->state->owner = nullptr;
        MarkChanged(*part.collider, false);
    }
    state.parts.clear();
    body.force = body.torque = {};
}

void Simulation::Add(CharacterJoint& joint) {
    joints.Add(joint, joint.state->listPlace);
    joint.state->changed = true;
}

void Simulation::Remove(CharacterJoint& joint) {
    joints.Remove(joint.state->listPlace);
    Release(joint);
}

// Leaves the joint marked, so that Take tries to build it again. The constraint leaves the world
// before it is deleted, since the world keeps a plain pointer to it.
void Simulation::Release(CharacterJoint& joint) {
    JointState& state = *joint.state;
    state.changed = true;
    if (!state.constraint) return;
    world->removeConstraint(state.constraint.get());
    state.constraint.reset();
}

// The order matters: colliders mark the bodies that they change, and a body that is rebuilt
// releases its joints and marks them. So joints come last and find both bodies as they will be in
// this step.
void Simulation::TakeChanges() {
    for (size_t i = 0; i < changed.size(); ++i) {
        if (!changed[i]) continue;
        changed[i]->state->changedPlace = -1;
        Take(*changed[i]);
    }
    changed.clear();
    for (RigidBody* body : bodies.Items()) Take(*body);
    for (CharacterJoint* joint : joints.Items()) Take(*joint);
}

void Simulation::RemoveFixed(Collider& collider) {
    if (!collider.state->fixed) return;
    // Comes before the removal: once the object is out of the world, it has no box left to search
    // with.
    WakeNear(collider.state->fixed->object);
    world->removeCollisionObject(&collider.state->fixed->object);
    collider.state->fixed.reset();
}

// Wakes sleeping bodies whose boxes overlap the object's, since they would sleep on in the air
// when their support goes. The box is the broadphase's, so an object that isn't in the world wakes
// nothing.
void Simulation::WakeNear(const btCollisionObject& object) {
    struct Waker : btBroadphaseAabbCallback {
        bool process(const btBroadphaseProxy* near) override {
            btRigidBody* const body =
                btRigidBody::upcast(static_cast<btCollisionObject*>(near->m_clientObject));
            if (body && !body->isActive()) body->activate(true);
            return true;
        }
    } waker;
    const btBroadphaseProxy* const proxy = object.getBroadphaseHandle();
    if (proxy) broadphase->aabbTest(proxy->m_aabbMin, proxy->m_aabbMax, waker);
}

// Makes the collider a part of a body, a fixed object or nothing to Bullet. What it was before is
// undone first, so it can't be two of these.
void Simulation::Take(Collider& collider) {
    ColliderState& state = *collider.state;
    const bool reshaped = std::exchange(state.reshaped, false);
    const bool solid = IsSolid(collider);
    RigidBody* const body = solid ? collider.Body().OrNull() : nullptr;

    if (state.owner != body) LeaveBody(collider);
    if (body) {
        RemoveFixed(collider);
        BodyState& whole = *body->state;
        const auto part =
            std::find_if(whole.parts.begin(), whole.parts.end(),
                         [&](const BodyState::Part& part) { return part.collider == &collider; });
        // Rebuilt if the part has a new shape, is new to the body or lies elsewhere relative to
        // the body's object. When that object moves with its colliders, the relative places stay
        // and nothing is rebuilt.
        whole.changed |= reshaped || state.owner != body || part == whole.parts.end() ||
                         !IsSame(part->place, PlaceIn(body->GetObject(), state.shape));
        return;
    }
    if (!solid) return RemoveFixed(collider);

    const ColliderShape& shape = state.shape;
    // The scale is built into the fixed shape, so another scale needs a new object, while another
    // place or rotation needs just a new transform.
    if (state.fixed && (reshaped || (state.fixed->scale - shape.scale).LengthSquared() > 0))
        RemoveFixed(collider);
    if (state.fixed) {
        WakeNear(state.fixed->object);
        state.fixed->object.setWorldTransform(ToBullet(shape.frame));
        world->updateSingleAabb(&state.fixed->object);
    } else {
        state.fixed = std::make_unique<ColliderState::Fixed>(shape);
        btCollisionObject& object = state.fixed->object;
        object.setCollisionShape(state.fixed->solid.Get());
        object.setWorldTransform(ToBullet(shape.frame));
        object.setUserPointer(&collider);
        object.setUserIndex(ofCollider);
        // Counts as asleep, so Bullet leaves its box alone in a step, and FindPairs skips it when
        // the other side sleeps too.
        object.forceActivationState(ISLAND_SLEEPING);
        const int layer = collider.GetObject().Layer();
        world->addCollisionObject(&object, Layers::MaskOf(layer), Layers::Meeting(layer));
        WakeNear(object);
    }
    SetMaterial(state.fixed->object, collider.Material());
}

void Simulation::Take(RigidBody& body) {
    BodyState& state = *body.state;
    if (state.changed) Build(body);
    // Bullet reads group and mask when a body is added, so a new layer means leaving and entering
    // again.
    if (state.simulated && state.layer != body.GetObject().Layer()) {
        Leave(body);
        Enter(body);
    }
    if (!std::exchange(state.moved, false)) return;

    // Read also when it isn't simulated, so that the next change is told again.
    const Frame place(body.GetObject().Position(), body.GetObject().Rotation());
    if (!state.body) return;
    // Bullet places the centre of mass, which is kept in the object's space. With the centre 1
    // above the origin of an unturned object at height 5, Bullet's body is at 6.
    const btTransform centre = ToBullet(place.Out(state.centre));
    state.body->setWorldTransform(centre);
    // Bullet takes a kinematic body's speed from the way between its interpolation transform and
    // its new place, so there the old one stays. For other bodies the jump mustn't look like
    // motion.
    if (!body.IsKinematic()) state.body->setInterpolationWorldTransform(centre);
    state.body->updateInertiaTensor();
    if (!state.simulated) return;
    state.body->activate(true);
    world->updateSingleAabb(state.body.get());
}

void Simulation::TakeParts(RigidBody& body) {
    BodyState& state = *body.state;
    // Cleared first, or LeaveBody further down would find this body as the owner and mark it
    // changed again, and it would be rebuilt step after step.
    for (const BodyState::Part& part : state.parts) {
        if (part.collider) part.collider->state->owner = nullptr;
    }
    state.parts.clear();
    Double3 middle;
    double volume = 0;
    for (const Ref<Collider>& collider : body.GetObject().FindAllInChildren<Collider>()) {
        if (!IsSolid(*collider) || collider->Body() != &body) continue;
        LeaveBody(*collider);
        collider->state->owner = &body;
        BodyState::Part part{collider.Get(), std::make_unique<SolidShape>(collider->Shape(), true),
                             PlaceIn(body.GetObject(), collider->Shape())};
        // Volumes are the weights, and the tiny addition lets flat shapes count and keeps the sum
        // above 0. Volume 1 at x = 0 and volume 3 at x = 4 put the centre at 12 / 4 = 3.
        const double share = part.solid->Volume() + 1e-9;
        middle += part.place.origin * share;
        volume += share;
        state.parts.push_back(std::move(part));
    }
    state.centre = Frame();
    // A single part lends the centre its axes too, so its shape fits without a compound. With
    // several parts the axes are the object's, and with none the centre is the object's origin.
    if (state.parts.size() == 1) {
        state.centre = state.parts[0].place;
    } else if (volume > 0) {
        state.centre.origin = middle * (1 / volume);
    }
}

void Simulation::Build(RigidBody& body) {
    BodyState& state = *body.state;
    state.changed = false;
    Leave(body);
    TakeParts(body);

    // Bullet's old shape goes after the body has left it.
    std::unique_ptr<btCompoundShape> compound;
    btCollisionShape* shape = nullptr;
    if (state.parts.size() == 1) {
        shape = state.parts[0].solid->Get();
    } else {
        compound = std::make_unique<btCompoundShape>();
        for (const BodyState::Part& part : state.parts) {
            // Children keep the order of the parts, so FindPairs can use Bullet's child index to
            // find the part.
            compound->addChildShape(ToBullet(state.centre.In(part.place)), part.solid->Get());
        }
        shape = compound.get();
    }
    // Bullet takes a mass of 0 for immovable, so 0 or less counts as 1.
    const float mass = body._mass > 0 ? body._mass : 1;
    btVector3 inertia(0.1f * mass, 0.1f * mass, 0.1f * mass);
    if (!state.parts.empty()) shape->calculateLocalInertia(mass, inertia);
    if (body.inertia.x >= 0) inertia = ToBullet(body.inertia);
    state.inertia = FromBullet(inertia);
    if (!state.body) {
        state.body = std::make_unique<btRigidBody>(
            btRigidBody::btRigidBodyConstructionInfo(mass, nullptr, shape, inertia));
        state.body->setUserPointer(&body);
        state.body->setUserIndex(ofBody);
        // Push sets the gravity of each body, so the world mustn't put its own on it.
        state.body->setFlags(BT_DISABLE_WORLD_GRAVITY);
        state.body->setSleepingThresholds(0.1f, 0.2f);
    }
    btRigidBody& moving = *state.body;
    moving.setCollisionShape(shape);
    state.shape = std::move(compound);
    // Without a mass a kinematic body doesn't give way in joints either.
    moving.setMassProps(body._kinematic ? 0 : mass, body._kinematic ? btVector3(0, 0, 0) : inertia);
    moving.setAngularFactor(
        {body._freezeX ? 0.0f : 1.0f, body._freezeY ? 0.0f : 1.0f, body._freezeZ ? 0.0f : 1.0f});
    // Comes after setMassProps, which marks a body without mass as static; these flags replace
    // that mark.
    moving.setCollisionFlags(body._kinematic ? btCollisionObject::CF_KINEMATIC_OBJECT : 0);
    // Forced, since Bullet ignores an ordinary change away from DISABLE_DEACTIVATION, and a body
    // that was kinematic must be able to sleep again.
    moving.forceActivationState(body._kinematic ? DISABLE_DEACTIVATION : ACTIVE_TAG);
    SetMaterial(moving, state.parts.empty() ? nullptr : state.parts[0].collider->Material());

    float thinnest = 0;
    // Half the smallest side of the shape's box. Sides of 2, 1 and 0.5 give 0.25: if the body goes
    // farther in a step, Bullet sweeps a ball of radius 0.2 ahead. 0 switches this off.
    if (body._continuous && !state.parts.empty()) {
        btVector3 low;
        btVector3 high;
        shape->getAabb(btTransform::getIdentity(), low, high);
        thinnest = (high - low)[(high - low).minAxis()] / 2;
    }
    moving.setCcdMotionThreshold(thinnest);
    moving.setCcdSweptSphereRadius(thinnest * 0.8f);

    // Makes Take bring the new centre to Bullet even if the object hasn't moved.
    state.moved = true;
    Enter(body);
}

void Simulation::Enter(RigidBody& body) {
    BodyState& state = *body.state;
    // Kinematic bodies that only carry triggers need no simulation.
    if (!body.IsRunning() || (body._kinematic && state.parts.empty())) return;
    state.simulated = true;
    state.layer = body.GetObject().Layer();
    // Without collisions the mask is 0, which meets no group, so PairFilter turns its pairs away.
    world->addRigidBody(state.body.get(), Layers::MaskOf(state.layer),
                        body._collisions ? Layers::Meeting(state.layer) : 0);
    // Joints that waited for it can hold now.
    for (CharacterJoint* joint : joints.Items()) joint->state->changed |= !joint->state->constraint;
}

// A second call does nothing. Constraints go first, as they refer to Bullet's body, and their
// joints stay marked for another try.
void Simulation::Leave(RigidBody& body) {
    BodyState& state = *body.state;
    if (!std::exchange(state.simulated, false)) return;
    for (CharacterJoint* joint : joints.Items()) {
        if (joint->state->constraint && (&joint->state->constraint->getRigidBodyA() == state.body.get() ||
                                         &joint->state->constraint->getRigidBodyB() == state.body.get())) {
            Release(*joint);
        }
    }
    WakeNear(*state.body);
    world->removeRigidBody(state.body.get());
}

Vector3 Simulation::InertiaOf(RigidBody& body) {
    // Between steps marked changes aren't built yet, so this builds at once rather than return old
    // numbers.
    if (body.state->changed || !body.state->body) Build(body);
    return body.state->inertia;
}

// Makes the constraint if both bodies are simulated. Otherwise the joint waits unmarked, and Enter
// marks it again when a body comes into the world.
void Simulation::Take(CharacterJoint& joint) {
    JointState& state = *joint.state;
    if (!std::exchange(state.changed, false)) return;
    Release(joint);
    state.changed = false;
    const Ref<RigidBody> body = joint.GetObject().Find<RigidBody>();
    const Ref<RigidBody>& other = joint.ConnectedBody();
    if (!body || !other || !body->state->simulated || !other->state->simulated) return;
    if (body->IsKinematic() && other->IsKinematic()) return;

    // Bullet twists about x, swings first about z, then about y.
    const CharacterJointSettings& settings = joint.Settings();
    const Double3 x = Double3(settings._axis).Normalized();
    // Perpendicular to the twist axis even if the swing axis isn't. If the two are parallel the
    // product is zero, and a substitute is made from y, or from x where the twist axis is close to
    // y.
    const Double3 y = Cross(Double3(settings._swingAxis), x).Normalized();
    Frame own;
    own.x = x.LengthSquared() > 0 ? x : Double3(1, 0, 0);
    own.y = y.LengthSquared() > 0
                ? y
                : Cross(std::abs(own.x.y) < 0.9 ? Double3(0, 1, 0) : Double3(1, 0, 0), own.x).Normalized();
    own.z = Cross(own.x, own.y);
    // Bullet's twist limit is even on both sides; so the middle of the limits is where the two frames agree.
    const float low = settings._lowTwistLimit._angle;
    // A high limit below the low one counts as equal to it. Limits of -20 and 70 degrees have
    // their middle at 25 and leave 45 to both sides.
    const float high = std::max(low, settings._highTwistLimit._angle);
    const Frame turn({}, state.turn * Quaternion::AngleAxis((low + high) / 2, own.x.ToVector()));
    Frame theirs;
    theirs.x = turn.TurnOut(own.x);
    theirs.y = turn.TurnOut(own.y);
    theirs.z = turn.TurnOut(own.z);
    own.origin = Double3(settings._anchor) * Double3(joint.GetObject().Scale());
    theirs.origin = Double3(state.anchor) * Double3(other->GetObject().Scale());

    // Bullet wants the frames relative to the centres of mass. A rebuild may move these, but Leave
    // has then released the joint, so no constraint keeps an old centre.
    state.constraint = std::make_unique<btConeTwistConstraint>(*body->state->body, *other->state->body,
                                                               ToBullet(body->state->centre.In(own)),
                                                               ToBullet(other->state->centre.In(theirs)));
    btConeTwistConstraint& constraint = *state.constraint;
    const float softest = std::max(settings._swingSpring._spring, settings._twistSpring._spring);
    constraint.setLimit(settings._swing1Limit._angle * DegreesToRadians,
                        settings._swing2Limit._angle * DegreesToRadians, (high - low) / 2 * DegreesToRadians,
                        1, softest > 0 ? 0.05f : 0.1f, 1);
    const auto limited = [](float force) { return force > 0 && std::isfinite(force); };
    float weakest = std::numeric_limits<float>::max();
    if (limited(settings._breakForce)) weakest = settings._breakForce;
    if (limited(settings._breakTorque)) weakest = std::min(weakest, settings._breakTorque);
    if (weakest < std::numeric_limits<float>::max()) {
        // Bullet has one threshold, an impulse, so the smaller of force and torque decides. 300 at
        // steps of 0.02 seconds gives 6.
        constraint.setBreakingImpulseThreshold(weakest * Time::PhysicsDelta());
    }
    world->addConstraint(&constraint, !settings._collision);
    // Bodies that hang together keep each other trembling a little.
    for (btRigidBody* part : {body->state->body.get(), other->state->body.get()})
        part->setSleepingThresholds(0.25f, 3);
}

// --- the step ---

void Simulation::Push(RigidBody& body, float seconds) {
    BodyState& state = *body.state;
    // Kept for ContactOf, since after the step a collision has already changed the velocity.
    state.speedBefore = body.velocity;
    // Taken out before the tests below, so that forces on a kinematic body don't pile up.
    const Vector3 force = std::exchange(body.force, {});
    const Vector3 torque = std::exchange(body.torque, {});
    if (!state.simulated || body._kinematic) return;
    btRigidBody& moving = *state.body;
    // Limbs are slowed down in every step. That doesn't keep them awake once they hardly move.
    const bool pushed = std::exchange(state.pushed, false) &&
                        (body.velocity.Length() > moving.getLinearSleepingThreshold() ||
                         body.angularVelocity.Length() > moving.getAngularSleepingThreshold());
    if (std::exchange(state.pulled, false) || pushed || force != Vector3::Zero || torque != Vector3::Zero)
        moving.activate(true);
    if (!moving.isActive()) return;

    // A drag of 0.5 at 0.02 seconds leaves 0.99 of the velocity. The floor of 0 keeps a large drag
    // from turning the motion round.
    body.velocity *= std::max(0.0f, 1 - body._drag * seconds);
    body.angularVelocity *= std::max(0.0f, 1 - body._angularDrag * seconds);
    moving.setLinearVelocity(ToBullet(body.velocity));
    moving.setAngularVelocity(ToBullet(body.angularVelocity));
    moving.setGravity(body._gravity ? ToBullet(gravity) : btVector3(0, 0, 0));
    moving.applyCentralForce(ToBullet(force));
    moving.applyTorque(ToBullet(torque));
}

// Moves the joint's own body towards the other until the anchors are within the allowed distance:
// a gap of 0.3 with 0.1 allowed moves it by 0.2. Runs before WriteBack, so that the objects get
// the corrected place.
void Simulation::Project(const CharacterJoint& joint) {
    if (!joint.state->constraint || !joint.Settings()._projection) return;
    btRigidBody& body = *joint.GetObject().Find<RigidBody>()->state->body;
    const btRigidBody& other = joint.state->constraint->getRigidBodyB();
    const btVector3 gap = other.getWorldTransform() * joint.state->constraint->getFrameOffsetB().getOrigin() -
                          body.getWorldTransform() * joint.state->constraint->getFrameOffsetA().getOrigin();
    const float apart = gap.length() - std::max(0.0f, joint.Settings()._projectionDistance);
    if (apart > 0) body.translate(gap.normalized() * apart);
}

void Simulation::WriteBack() {
    // Parents first: a body below another one's object is placed in the world, whatever its parent does.
    std::vector<std::pair<int, size_t>> order;
    const std::vector<RigidBody*>& all = bodies.Items();
    for (size_t i = 0; i < all.size(); ++i) {
        RigidBody& body = *all[i];
        BodyState& state = *body.state;
        if (!state.simulated || body._kinematic) continue;
        body.velocity = FromBullet(state.body->getLinearVelocity());
        body.angularVelocity = FromBullet(state.body->getAngularVelocity());
        if (!state.body->isActive()) continue;
        order.emplace_back(Depth(body.GetObject()), i);
        const btTransform at = state.body->getWorldTransform() * ToBullet(state.centre).inverse();
        // The blend starts where the object stands now. So after ShowBetweenSteps, ShowLastStep
        // has to put it back before the next step.
        state.before = {body.GetObject().Position(), body.GetObject().Rotation()};
        state.after = {FromBullet(at.getOrigin()), FromBullet(at.getRotation())};
    }
    std::sort(order.begin(), order.end());
    moving.clear();
    for (const auto& [depth, place] : order) moving.push_back(all[place]);
    ShowLastStep();
}

// The writing state lets RigidBody::OnMoved tell the simulation's own moves from the game's, which
// Take would bring to Bullet in the next step.
void Simulation::ShowLastStep() {
    writing = Writing::Places;
    PlaceObjects(1);
    writing = Writing::Nothing;
}

void Simulation::ShowBetweenSteps(float part) {
    writing = Writing::Show;
    PlaceObjects(part);
    writing = Writing::Nothing;
}

void Simulation::PlaceObjects(float part) {
    for (const RigidBody* body : moving) {
        const BodyState& state = *body->state;
        // The game has put it elsewhere meanwhile.
        if (state.moved) continue;
        Object& object = body->GetObject();
        object.SetRotation(Quaternion::Lerp(state.before.rotation, state.after.rotation, part));
        object.SetPosition(Vector3::Lerp(state.before.position, state.after.position, part));
    }
    // Read, so that the next change is told.
    for (const RigidBody* body : moving) body->GetObject().Position();
}

// Two colliders that Bullet has close together, with their bodies, null for a fixed collider. The
// points belong to Bullet's manifolds, so ReportContacts copies them into contacts before
// listeners can change the world.
struct Simulation::NearPair {
    const Collider* colliders[2];
    RigidBody* bodies[2];
    std::vector<const btManifoldPoint*> points;

    // Bullet sees a contact coming. It counts from the first push on.
    bool Pushes() const {
        return std::ranges::any_of(points, [](const btManifoldPoint* point) {
            return point->getAppliedImpulse() > 0 || point->getDistance() <= 0;
        });
    }
    // The contact as the body on one side has it.
    Contact ContactOf(int side) const {
        const RigidBody* const other = bodies[1 - side];
        Contact contact;
        contact.collider = Ref<Collider>(const_cast<Collider*>(colliders[1 - side]));
        contact.tag = contact.collider->GetObject().Tag();
        for (const btManifoldPoint* point : points) {
            // Bullet's normal points from the second object to the first; the sign makes it point
            // towards the side that asks.
            const Vector3 normal = FromBullet(point->m_normalWorldOnB);
            contact.points.push_back(
                {FromBullet(point->getPositionWorldOnB()), side == 0 ? normal : -normal});
        }
        // From before the step: a body falling at 5 onto one falling at 2 gets 3 downwards. A
        // fixed collider counts as standing still.
        contact.relativeVelocity =
            bodies[side]->state->speedBefore - (other ? other->state->speedBefore : Vector3());
        return contact;
    }
};

std::vector<Simulation::NearPair> Simulation::FindPairs(PairPlaces& places) const {
    std::vector<NearPair> pairs;
    for (int i = 0; i < dispatcher->getNumManifolds(); ++i) {
        const btPersistentManifold& manifold = *dispatcher->getManifoldByIndexInternal(i);
        const btCollisionObject* const objects[2] = {manifold.getBody0(), manifold.getBody1()};
        // What sleeps touches what it touched.
        if (!objects[0]->isActive() && !objects[1]->isActive()) continue;
        for (int j = 0; j < manifold.getNumContacts(); ++j) {
            const btManifoldPoint& point = manifold.getContactPoint(j);
            NearPair pair{};
            for (int side = 0; side < 2; ++side) {
                if (objects[side]->getUserIndex() == ofCollider) {
                    pair.colliders[side] = static_cast<const Collider*>(objects[side]->getUserPointer());
                    continue;
                }
                pair.bodies[side] = static_cast<RigidBody*>(objects[side]->getUserPointer());
                const std::vector<BodyState::Part>& parts = pair.bodies[side]->state->parts;
                // For a compound this is the index of the child. A body with a single shape has no
                // child and may come with -1; then its first part is taken.
                const int part = side == 0 ? point.m_index0 : point.m_index1;
                pair.colliders[side] = parts[part >= 0 && part < int(parts.size()) ? part : 0].collider;
            }
            const auto [place, isNew] =
                places.try_emplace(ColliderPair(pair.colliders[0], pair.colliders[1]), pairs.size());
            if (isNew) pairs.push_back(std::move(pair));
            pairs[place->second].points.push_back(&point);
        }
    }
    return pairs;
}

// Reports a touch once, when it begins. A pair stays in touching while Bullet has it close, and
// also while both sides sleep, since FindPairs passes over those.
void Simulation::ReportContacts() {
    PairPlaces places;
    const std::vector<NearPair> pairs = FindPairs(places);
    // A contact lasts until the two are well apart.
    std::erase_if(touching, [&](const ColliderPair& pair) {
        const auto sleeps = [](const Collider* collider) {
            const RigidBody* const body = collider->state->owner;
            return !body || !body->state->body->isActive();
        };
        return !places.contains(pair) && !(sleeps(pair.first) && sleeps(pair.second));
    });
    std::vector<std::pair<Ref<RigidBody>, Contact>> reports;
    for (const NearPair& pair : pairs) {
        // The order counts: a pair that doesn't push yet isn't remembered and can be reported
        // later. The insertion fails for a pair already told.
        if (!pair.Pushes() || !touching.insert({pair.colliders[0], pair.colliders[1]}).second) continue;
        for (int side = 0; side < 2; ++side) {
            RigidBody* const body = pair.bodies[side];
            if (body && body->GetObject().Find<ContactListener>())
                reports.emplace_back(Ref<RigidBody>(body), pair.ContactOf(side));
        }
    }

    // Last, since listeners may do anything.
    for (const auto& [body, contact] : reports) {
        // An earlier listener may have removed the body or switched its object off.
        if (!body || !body->GetObject().IsActive()) continue;
        for (const Ref<ContactListener>& listener : body->GetObject().FindAll<ContactListener>()) {
            try {
                if (listener) listener->OnContact(contact);
            } catch (...) {
                Log::Unhandled("Physics", std::current_exception());
            }
        }
    }
}

}  // namespace game
