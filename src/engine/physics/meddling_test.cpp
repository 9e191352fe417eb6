#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>
#include <random>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/physics/box_collider.h"
#include "engine/physics/character_joint.h"
#include "engine/physics/character_mover.h"
#include "engine/physics/contact.h"
#include "engine/physics/mesh_collider.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "engine/physics/sphere_collider.h"
#include "engine/physics/test_shapes.h"

namespace game {
namespace {

// Changes bodies and what they consist of at random, also while they tell of contacts. SEED=123 does the same
// again.
class PhysicsMeddlingTest : public testing::Test {
protected:
    class Ear : public Component, public ContactListener, public TriggerListener {
    public:
        void OnContact(const Contact&) override { Meddle(); }
        void OnTriggerEnter(const Ref<Collider>&) override { Meddle(); }
        void OnTriggerLeave(const Ref<Collider>&) override { Meddle(); }
    };

    static int Below(int count) { return int(random() % unsigned(count)); }
    static Vector3 Anywhere() { return Vector3{float(Below(61)), float(Below(31)), float(Below(61))} / 10; }
    static Ref<Object> Any();
    static void Add();
    static void Meddle();
    static void Change(Object& object, const Ref<Object>& other);

    static inline std::mt19937 random;
    // How many changes may still come in this frame.
    static inline int left = 0;
};

Ref<Object> PhysicsMeddlingTest::Any() {
    const std::vector<Ref<Object>>& roots = Scenes::Active().Roots();
    Ref<Object> at = roots[size_t(Below(int(roots.size())))];
    while (at->ChildCount() > 0 && Below(3) > 0) at = at->Child(Below(at->ChildCount()));
    return at;
}

void PhysicsMeddlingTest::Add() {
    const Ref<Object> made = Object::Make("made", Below(3) > 0 ? nullptr : Any());
    made->SetPosition(Anywhere());
    if (Below(2) > 0) made->Add<RigidBody>();
    if (Below(2) > 0) made->Add<Ear>();
    if (Below(2) > 0) made->Add<BoxCollider>()->SetSize({0.2f, 0.5f, 1});
    if (Below(3) > 0) made->Add<SphereCollider>()->SetTrigger(Below(3) == 0);
    if (Below(5) > 0) return;
    const Ref<MeshCollider> mesh = made->Add<MeshCollider>();
    mesh->SetMesh(MakeRamp());
    mesh->SetConvex(Below(2) > 0);
}

void PhysicsMeddlingTest::Meddle() {
    if (left <= 0) return;
    --left;
    const Ref<Object> object = Any(), other = Any();
    try {
        Below(5) == 0 ? Add() : Change(*object, other);
    } catch (const NullReferenceException&) {
        // A listener has ended what was to be changed.
    }
}

void PhysicsMeddlingTest::Change(Object& object, const Ref<Object>& other) {
    const Ref<Object> self(&object);
    // The floor stays.
    const bool mayGo = object.Parent() || object.SiblingIndex() > 0;
    if (const Ref<Collider> collider = object.Find<Collider>(); collider && Below(3) == 0) {
        if (Below(4) == 0) return Object::DestroyNow(collider);
        return Below(2) > 0 ? collider->SetEnabled(Below(2) > 0) : collider->SetTrigger(Below(2) > 0);
    }
    if (const Ref<RigidBody> body = object.Find<RigidBody>(); body && Below(3) == 0) {
        const Ref<RigidBody> another = other->Find<RigidBody>();
        if (another && another != body) object.FindOrAdd<CharacterJoint>()->Connect(another);
        body->SetVelocity(Anywhere());
        if (Below(4) == 0) return Object::DestroyNow(body);
        return Below(2) > 0 ? body->SetEnabled(Below(2) > 0) : body->SetKinematic(Below(2) > 0);
    }
    switch (Below(7)) {
        case 0:
            return object.SetPosition(Anywhere());
        case 1:
            return object.SetLocalScale({1, float(Below(3)), 1});
        case 2:
            return object.SetActive(!mayGo || Below(2) > 0);
        case 3:
            if (mayGo) Object::Destroy(self);
            return;
        case 4:
            if (mayGo) Object::DestroyNow(self);
            return;
        case 5:
            if (mayGo && self != other && !other->IsBelow(object)) object.SetParent(other, Below(2) > 0);
            return;
        default:
            if (object.ChildCount() < 3) object.Clone(Below(2) > 0 ? other : nullptr);
    }
}

TEST_F(PhysicsMeddlingTest, BodiesGoOnWhateverBecomesOfTheirParts) {
    const char* const wanted = std::getenv("SEED");
    const unsigned first = wanted ? unsigned(std::atoi(wanted)) : 1;
    for (unsigned seed = first; seed < first + (wanted ? 1 : 40) && !HasFailure(); ++seed) {
        SCOPED_TRACE("SEED=" + std::to_string(seed));
        random.seed(seed);
        Client client;
        Client::Scope scope(client);
        Object::MakeWith<BoxCollider>("floor")->SetSize({20, 1, 20});
        for (int frame = 0; frame < 200 && !HasFailure(); ++frame) {
            left = 12;
            for (int i = 0; i < 5; ++i) Meddle();
            if (Scenes::Active().Roots().size() > 40) Object::Destroy(Scenes::Active().Roots()[1]);
            Loop::Step(0.02f);
            Physics::CastRay(Anywhere(), -Vector3::Up, 10);
            for (const Ref<Object>& root : Scenes::Active().Roots()) EXPECT_TRUE(root->Position().IsFinite());
        }
        left = 0;
    }
}

}  // namespace
}  // namespace game
