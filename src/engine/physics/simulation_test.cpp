/*
 * Builds small scenes out of objects, colliders, bodies and joints, drives them through Loop::Step
 * and checks where things end up, how fast they are and what listeners were told. The tests in
 * SimulationTest get a Client of their own, and what they make lives in it, so a scene starts
 * without the bodies of the last one. Places are read from the objects, which show a moving body
 * up to one physics step late, while velocities and ray casts follow the last step itself; many
 * expected values and tolerances allow for this. A change by the game is taken over at the next
 * step, so checks usually follow at least one Step. The last tests compare two whole runs to the
 * bit, and take parts and bodies away in awkward moments.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <functional>

#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/physics/box_collider.h"
#include "engine/physics/capsule_collider.h"
#include "engine/physics/character_joint.h"
#include "engine/physics/character_mover.h"
#include "engine/physics/cloth.h"
#include "engine/physics/contact.h"
#include "engine/physics/mesh_collider.h"
#include "engine/physics/physics.h"
#include "engine/physics/physics_material.h"
#include "engine/physics/rigid_body.h"
#include "engine/physics/sphere_collider.h"
#include "engine/physics/test_shapes.h"

namespace game {
namespace {

// In seconds, so 50 steps are one second: Step(50) lets a body fall about 4.9 m. Expected values
// below also use it as the length of one physics step.
constexpr float step = 0.02f;

// Writes down what it is told.
class Listener : public Component, public ContactListener, public TriggerListener {
public:
    // One word for each change, in the order told: "+ears " when the object named ears enters,
    // "-ears " when it leaves, "-gone " when its collider no longer exists.
    std::string story;
    std::vector<Contact> contacts;
    void OnContact(const Contact& contact) override { contacts.push_back(contact); }
    void OnTriggerEnter(const Ref<Collider>& other) override {
        story += "+" + other->GetObject().Name() + " ";
    }
    // Only counted, as a stay is told again and again and would drown the entering and leaving in
    // the story.
    void OnTriggerStay(const Ref<Collider>& other) override { ++stays; }
    // The collider may have been destroyed while it was inside; the reference is then null and
    // there is no name left to ask for.
    void OnTriggerLeave(const Ref<Collider>& other) override {
        story += other ? "-" + other->GetObject().Name() + " " : "-gone ";
    }
    int stays = 0;
};

class SimulationTest : public testing::Test {
protected:
    // The place is in the world even if there is a parent, because SetPosition comes after the
    // parent is set.
    static Ref<Object> Make(const char* name, Vector3 place, const Ref<Object>& parent = nullptr) {
        const Ref<Object> object = Object::Make(name, parent);
        object->SetPosition(place);
        return object;
    }
    // A box with its top at the height.
    static Ref<Object> MakeFloor(float height = 0) {
        // The box is 1 thick, so its centre lies half of that below the wanted top: for height
        // -2.4 at -2.9.
        const Ref<Object> floor = Make("floor", {0, height - 0.5f, 0});
        floor->Add<BoxCollider>()->SetSize({100, 1, 100});
        floor->SetTag("SurfaceType/Concrete");
        return floor;
    }
    // With a radius of 0.1, a ball that lies on a floor at height 0 has its centre at 0.1.
    static Ref<RigidBody> MakeBall(Vector3 place) {
        const Ref<Object> ball = Make("ball", place);
        ball->Add<SphereCollider>()->SetRadius(0.1f);
        return ball->Add<RigidBody>();
    }
    // Frames as long as a physics step, so that counts of steps can be turned into times and ways.
    static void Step(int steps = 1) {
        for (int i = 0; i < steps; ++i) Loop::Step(step);
    }

    // Must stand before the scope: members are destroyed in reverse, so the scope ends while its
    // client still exists. Objects can be made only after both, which is why they are made in test
    // bodies or in members of derived fixtures.
    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(SimulationTest, BodiesMoveInEachFrame) {
    const Ref<RigidBody> ball = MakeBall({0, 3, 0});
    const Ref<Object> object(&ball->GetObject());
    ball->SetGravity(false);
    ball->SetVelocity({0, 0, 10});
    // Runs one frame and returns how far the object was seen to move in it.
    const auto frame = [&] {
        const float before = object->Position().z;
        // Shorter than a physics step: 0.02 s hold 2.88 of these frames, so some frames run no
        // step and must still move the object.
        Loop::Step(1.0f / 144);
        return object->Position().z - before;
    };
    // Lets the first steps pass, since the shown movement needs two of them to lie between.
    for (int i = 0; i < 10; ++i) frame();
    for (int i = 0; i < 100; ++i) {
        const float way = frame();
        EXPECT_NEAR(way, 10.0f / 144, 0.001f);
        // The simulation has it where its last step took it, some of a step ahead.
        const auto found = Physics::CastRay({0, 3, 0}, Vector3::Forward, 100);
        ASSERT_TRUE(found);
        // The ray meets the near side of the ball, a radius of 0.1 before its centre.
        const float ahead = found->point.z + 0.1f - object->Position().z;
        // A step takes the ball 0.2 m along. If a quarter of the time to the next step has passed,
        // the object is shown three quarters of that, 0.15 m, behind the simulation.
        EXPECT_NEAR(ahead, 10 * step * (1 - Time::PhysicsPart()), 0.001f);
    }
    // The body goes on from where the game puts it.
    object->SetPosition({0, 3, 50});
    // Read before any frame has run: a place set by the game counts at once and is not blended
    // with the old way.
    EXPECT_EQ(object->Position().z, 50);
    // One second at 10 m/s leads from 50 to 60. The tolerance is the 0.2 m of one step by which
    // the shown place may lag.
    for (int i = 0; i < 144; ++i) frame();
    EXPECT_NEAR(object->Position().z, 60, 10 * step);
    // At rest nothing is missing.
    ball->SetVelocity({});
    // Ten frames last 0.07 s, more than three steps, enough for the shown place to catch up with
    // the halted body.
    for (int i = 0; i < 10; ++i) frame();
    EXPECT_EQ(frame(), 0);
    EXPECT_NEAR(Physics::CastRay({0, 3, 0}, Vector3::Forward, 100)->point.z + 0.1f, object->Position().z,
                1e-4f);
}

TEST_F(SimulationTest, BodiesFallOntoWhatIsBelow) {
    const Ref<Object> floor = MakeFloor();
    const Ref<RigidBody> ball = MakeBall({0, 3, 0});
    // One second is enough for the 2.9 m down to the floor, which take about 0.77 s.
    Step(50);
    EXPECT_LT(ball->GetObject().Position().y, 0.5f);
    Step(200);
    EXPECT_NEAR(ball->GetObject().Position().y, 0.1f, 0.01f);
    EXPECT_LT(ball->Velocity().Length(), 0.01f);
    // Asleep by now, it still falls when its floor goes.
    floor->SetActive(false);
    Step(50);
    EXPECT_LT(ball->GetObject().Position().y, -1);
}

TEST_F(SimulationTest, ALaunchStartsFromItsPlaceWithTheNewVelocities) {
    const Ref<RigidBody> ball = MakeBall({0, 1, 0});
    ball->SetGravity(false);
    // These velocities must not survive: the body is put away before it has moved and gets new
    // ones below.
    ball->SetVelocity({9, 9, 9});
    ball->GetObject().SetActive(false);
    Step();

    ball->GetObject().SetActive(true);
    ball->SetKinematic(true);
    Step();
    EXPECT_EQ(ball->GetObject().Position(), Vector3(0, 1, 0)) << "kinematic bodies stay";
    // Place and velocities are given while the body is still kinematic. They have to be kept until
    // it is let go, and the body has to start from exactly here.
    ball->GetObject().SetPosition({5, 5, 5});
    ball->SetVelocity({1, 0, 0});
    ball->SetAngularVelocity({0, 2, 0});
    EXPECT_EQ(ball->Velocity(), Vector3(1, 0, 0));
    ball->SetKinematic(false);
    // Seen one step late.
    Step(2);
    // Of the two steps, only the first is visible yet: 1 m/s for 0.02 s.
    EXPECT_NEAR(ball->GetObject().Position().x, 5 + step, 1e-5f);
    EXPECT_NEAR(ball->GetObject().Position().y, 5, 1e-5f);
    // 2 radians per second for one step are 0.04 radians, about 2.3 degrees.
    EXPECT_NEAR(ball->GetObject().Angles().y, 2 * RadiansToDegrees * step, 0.01f);
    // Placed again while it flies.
    ball->GetObject().SetPosition({0, 0, 0});
    Step(2);
    // Again one step from the new place; any rest of the old way between two steps would add to
    // it.
    EXPECT_NEAR(ball->GetObject().Position().x, step, 1e-5f);
}

TEST_F(SimulationTest, ForcesActOverOneStepImpulsesAtOnce) {
    const Ref<RigidBody> ball = MakeBall({});
    ball->SetGravity(false);
    ball->SetMass(2);
    ball->AddForce({100, 0, 0});
    // A force waits for the next step, so nothing has changed yet.
    EXPECT_EQ(ball->Velocity(), Vector3::Zero);
    Step();
    // 100 N on 2 kg over 0.02 s give 1 m/s.
    EXPECT_NEAR(ball->Velocity().x, 100.0f / 2 * step, 1e-5f);
    Step(10);
    // Ten more steps add nothing: the force was used up by the first one.
    EXPECT_NEAR(ball->Velocity().x, 1, 1e-5f);
    ball->AddImpulse({2, 0, 0});
    // An impulse of 2 on 2 kg adds 1 m/s without waiting for a step.
    EXPECT_NEAR(ball->Velocity().x, 2, 1e-5f);
    ball->SetDrag(1);
    Step(50);
    // Drag takes its share of the speed in each step: with drag 1 a factor of 0.98, which after 50
    // steps leaves about 0.73 of the 2 m/s.
    EXPECT_NEAR(ball->Velocity().x, 2 * std::pow(1 - step, 50), 1e-3f);
    // A velocity that is no number must not get into the place, from where no later step could
    // bring the body back.
    ball->SetVelocity({NAN, 0, 0});
    Step();
    EXPECT_TRUE(std::isfinite(ball->GetObject().Position().x));
}

TEST_F(SimulationTest, NothingTurnsAboutFrozenAxesOrWithoutInertia) {
    const Ref<RigidBody> free = MakeBall({});
    const Ref<RigidBody> flag = MakeBall({5, 0, 0});
    const Ref<RigidBody> stiff = MakeBall({10, 0, 0});
    // Freezes x and z and leaves y free, which is why the checks below differ by axis.
    flag->FreezeRotation(true, false, true);
    // An inertia of zero means that nothing can turn the body. It must not be divided by, or the
    // place would stop being finite.
    stiff->SetInertiaTensor({});
    // Nobody has set this one: it comes from the shape and mass of the ball, before any step has
    // run.
    EXPECT_GT(free->InertiaTensor().x, 0);
    for (const Ref<RigidBody>& body : {free, flag, stiff}) {
        body->SetGravity(false);
        // About x and y alike, so that the frozen flag gets a torque on an axis that it must
        // ignore and on one that it must follow.
        body->AddTorque({0.01f, 0.01f, 0});
    }
    Step(5);
    EXPECT_GT(free->AngularVelocity().x, 0);
    EXPECT_EQ(flag->AngularVelocity().x, 0);
    EXPECT_GT(flag->AngularVelocity().y, 0);
    EXPECT_EQ(stiff->AngularVelocity(), Vector3::Zero);
    EXPECT_TRUE(std::isfinite(stiff->GetObject().Position().x));
}

TEST_F(SimulationTest, ContactsAreToldOnceWithTheSpeedBeforeThem) {
    MakeFloor();
    const Ref<RigidBody> ball = MakeBall({0, 2, 0});
    const Ref<PhysicsMaterial> rubber = MakeRef<PhysicsMaterial>();
    rubber->_bounciness = 1;
    ball->GetObject().Find<Collider>()->SetMaterial(rubber);
    const Ref<Listener> listener = ball->GetObject().Add<Listener>();
    // Contacts are told to a disabled listener as well.
    listener->SetEnabled(false);
    // The fall of 1.9 m takes about 0.62 s and this is 0.9 s, so the ball has landed once and is
    // on its way up again.
    Step(45);
    ASSERT_EQ(listener->contacts.size(), 1u);
    const Contact contact = listener->contacts[0];
    EXPECT_EQ(contact.collider->GetObject().Name(), "floor");
    EXPECT_EQ(contact.tag, "SurfaceType/Concrete");
    ASSERT_FALSE(contact.points.empty());
    EXPECT_NEAR(contact.points[0].point.y, 0, 0.05f);
    EXPECT_NEAR(contact.points[0].normal.y, 1, 1e-3f);
    // The speed of the fall, about 6.1 m/s downwards, as it was before the bounce turned it round.
    // One step of gravity is 0.2 m/s, so the tolerance covers about a step and a half.
    EXPECT_NEAR(contact.relativeVelocity.y, -std::sqrt(2 * 9.81f * 1.9f), 0.3f);
    EXPECT_GT(ball->Velocity().y, 0) << "it bounces";
    Step(25);
    EXPECT_EQ(listener->contacts.size(), 2u) << "the next bounce is a new contact";
    Step(1000);
    // The bounces have died down in these 20 seconds, however many there were; only the number
    // from here on matters.
    const size_t all = listener->contacts.size();
    Step(100);
    EXPECT_EQ(listener->contacts.size(), all) << "lying there is none";
}

// As dropped weapons are: made of a mesh on an inactive object, scaled, and thrown again and again.
TEST_F(SimulationTest, APooledBodyFallsAndIsHeardEachTime) {
    MakeFloor();
    const Ref<Object> manager = Make("manager", {0, 1, 0});
    const Ref<Object> weapon = Make("weapon", {}, manager);
    // Before the components are added, so that they first see their object inactive, and body and
    // collider come into the simulation only with the first launch.
    weapon->SetActive(false);
    weapon->SetLayer(Layers::Dropped);
    weapon->Add<ShownMesh>()->surface = MakeRamp();
    weapon->Add<MeshCollider>()->SetConvex(true);
    const Ref<RigidBody> body = weapon->Add<RigidBody>();
    body->SetContinuous(true);
    // After the collider was made: its shape has to follow the scale.
    weapon->SetLocalScale({0.2f, 0.2f, 0.2f});
    const Ref<Listener> listener = weapon->Add<Listener>();
    for (int i = 0; i < 3; ++i) {
        weapon->SetActive(true);
        // The manager stands at 1, so each launch begins at a height of 2.
        weapon->SetLocalPosition({0, 1, 0});
        weapon->SetAngles({20, 50.0f * float(i), 0});
        body->SetVelocity({2, 1, 0});
        body->SetAngularVelocity({0, 3, 1});
        Step(10);
        // Ten steps at 2 m/s make 0.4 m. The tolerance leaves room for the step that is not shown
        // yet, 0.04 m.
        EXPECT_NEAR(weapon->Position().x, 0.4f, 0.05f) << i;
        Step(250);
        EXPECT_LT(body->Velocity().Length(), 0.05f) << i;
        // Whichever side it came to lie on, its lowest point is on the floor.
        EXPECT_NEAR(weapon->Find<Collider>()->Bounds().Minimum().y, 0, 0.03f) << i;
        // Takes the contacts out as it counts them, so a launch cannot pass on those of the one
        // before.
        EXPECT_GE(std::exchange(listener->contacts, {}).size(), 1u) << i;
        weapon->SetActive(false);
        // Lets the simulation run without the weapon before it is launched again.
        Step(2);
    }
}

TEST_F(SimulationTest, FastContinuousBodiesStopAtThinWalls) {
    const Ref<Object> wall = Make("wall", {0, 0, 5});
    wall->Add<BoxCollider>()->SetSize({10, 10, 0.05f});
    for (const bool continuous : {false, true}) {
        const Ref<RigidBody> ball = MakeBall({});
        ball->SetGravity(false);
        ball->SetContinuous(continuous);
        // This is 1.2 m in each step. Without continuous movement the ball goes from 4.8 to 6.0
        // and never overlaps the wall, which reaches from 4.975 to 5.025.
        ball->SetVelocity({0, 0, 60});
        Step(20);
        // Checks both ways: the ordinary ball has to get through, or the scene would not show that
        // the continuous one needs its setting.
        EXPECT_EQ(ball->GetObject().Position().z < 5, continuous);
    }
}

// As the guns of somebody who dies on the run.
TEST_F(SimulationTest, FastContinuousBodiesThatBeginInOnePlaceFallToTheGround) {
    Make("ground", {0, -0.5f, 0})->Add<BoxCollider>()->SetSize({900, 1, 900});
    // Held at its origin, which is no middle.
    const Ref<TestSurface> gun = MakeRef<TestSurface>();
    // The vertices reach 0.7 forward of the origin but only 0.3 back, so the centre of mass is
    // away from the place of the object.
    gun->vertices = {{0, -0.1f, 0},       {0.04f, -0.1f, 0}, {0, 0.1f, 0.7f},
                     {0.04f, 0.1f, 0.7f}, {0, 0.1f, -0.3f},  {0.04f, 0.1f, -0.3f}};
    // Only the two flat sides. That is enough because the collider is convex and closes the shape
    // around the vertices.
    gun->triangles = {0, 2, 4, 1, 5, 3};
    std::vector<Ref<RigidBody>> guns;
    for (int i = 0; i < 200; ++i) {
        // Two guns in a row share one place and, by the angles below, one pose, so they begin
        // entirely inside each other. Numbers 6 and 7 both get place 3.
        const int place = i / 2;
        const Ref<Object> object = Make("gun", {float(place % 10) * 20, 1.3f, float(place) * 2});
        // Scattered but the same in each run: place 10 gets 10, 250 and 170 degrees.
        object->SetAngles({float(place * 37 % 360), float(place * 61 % 360), float(place * 17 % 360)});
        const Ref<MeshCollider> shape = object->Add<MeshCollider>();
        shape->SetConvex(true);
        shape->SetMesh(gun);
        guns.push_back(object->Add<RigidBody>());
        guns.back()->SetContinuous(true);
        guns.back()->SetVelocity({4, -1, 0});
    }
    Step(300);
    // A gun that had gone through the ground would still be falling after six seconds, and much
    // faster than this.
    for (const Ref<RigidBody>& body : guns) EXPECT_LT(body->Velocity().Length(), 1);
}

TEST_F(SimulationTest, BodiesRestOnMeshesAndContactsAreToldOnceWhileTheySleep) {
    const Ref<Object> ground = Make("ground", {});
    const Ref<TestSurface> surface = MakeRef<TestSurface>();
    // Two flat triangles without any thickness; below them there is nothing that would stop a
    // crate.
    surface->vertices = {{-50, 0, -50}, {-50, 0, 50}, {50, 0, 50}, {50, 0, -50}};
    surface->triangles = {0, 1, 2, 0, 2, 3};
    ground->Add<MeshCollider>()->SetMesh(surface);
    std::vector<Ref<RigidBody>> crates;
    for (int i = 0; i < 60; ++i) {
        // Rows of eight, 2 apart, so that the crates start clear of each other: number 9 begins at
        // -6, -6.
        const Ref<Object> crate = Make("crate", {float(i % 8) * 2 - 8, 1.5f, float(i / 8) * 2 - 8});
        crate->SetAngles({float(i * 37 % 360), float(i * 61 % 360), float(i * 17 % 360)});
        // As thin as a rifle.
        crate->Add<BoxCollider>()->SetSize(i % 2 ? Vector3{0.4f, 0.4f, 0.4f} : Vector3{0.06f, 0.2f, 0.9f});
        crates.push_back(crate->Add<RigidBody>());
    }
    const Ref<Listener> listener = crates[0]->GetObject().Add<Listener>();
    Step(400);
    int lost = 0;
    for (const Ref<RigidBody>& crate : crates) lost += crate->GetObject().Position().y < -0.05f;
    EXPECT_EQ(lost, 0);
    // Tumbling may touch the ground more than once, so the number is taken as it is and must only
    // stay the same from here.
    const size_t told = listener->contacts.size();
    EXPECT_GE(told, 1u);
    // Asleep by now; waking up is no new contact.
    crates[0]->AddImpulse({0, 0.001f, 0});
    Step(20);
    // The impulse wakes the crate but is too weak to part it from the ground.
    EXPECT_EQ(listener->contacts.size(), told);
}

TEST_F(SimulationTest, WhatRestsMovesAgainWhenAnythingAboutItChanges) {
    // Outside the loop because the changes below hold references to these two; each case puts its
    // own floor and ball into them.
    Ref<Object> floor;
    Ref<RigidBody> ball;
    // Each change is made to a ball that has come to rest, and the way is of length one, so that
    // the product below gives the distance moved in that direction.
    const struct {
        const char* name;
        std::function<void()> change;
        // Into which it goes then.
        Vector3 way;
    } cases[] = {
        {"its support goes", [&] { floor->SetActive(false); }, {0, -1, 0}},
        {"its support sinks", [&] { floor->SetPosition({0, -1, 0}); }, {0, -1, 0}},
        {"it is pushed", [&] { ball->AddImpulse({1, 0, 0}); }, {1, 0, 0}},
        {"it is pulled", [&] { ball->AddForce({50, 0, 0}); }, {1, 0, 0}},
        {"something is made where it lies",
         [&] { Make("wall", {-0.54f, 0.5f, 0})->Add<BoxCollider>()->SetSize({1, 1, 1}); },
         {1, 0, 0}},
        {"something moves into it", [&] { MakeBall({-1, 0.1f, 0})->SetVelocity({9, 0, 0}); }, {1, 0, 0}},
        {"gravity changes", [&] { Physics::SetGravity({0, 5, 0}); }, {0, 1, 0}},
        {"it gets a layer that the floor lets through",
         [&] { ball->GetObject().SetLayer(Layers::FirstPerson); },
         {0, -1, 0}},
        {"it is held, and let go elsewhere",
         [&] {
             ball->SetKinematic(true);
             ball->GetObject().SetPosition({0, 5, 0});
             // Long enough for a body that nothing moves to be put to rest, from which letting it
             // go has to wake it.
             Step(100);
             EXPECT_EQ(ball->GetObject().Position().y, 5) << "nothing can move meanwhile";
             ball->SetKinematic(false);
             // Back to where it rested, so that the distance from there shows the fall alone and
             // not the lifting.
             ball->GetObject().SetPosition({0, 0.1f, 0});
             floor->SetActive(false);
         },
         {0, -1, 0}},
    };
    for (const auto& [name, change, way] : cases) {
        SCOPED_TRACE(name);
        // A client for each case, so that changed gravity or an added wall does not reach the next
        // one.
        Client fresh;
        const Client::Scope within(fresh);
        floor = MakeFloor();
        ball = MakeBall({0, 0.1f, 0});
        Step(200);
        const Vector3 before = ball->GetObject().Position();
        Step(50);
        // Exactly equal: a body at rest must not creep at all. This also makes sure that the
        // change finds it resting.
        EXPECT_EQ(ball->GetObject().Position(), before) << "it rests";
        change();
        Step(25);
        // The smallest movement is asked of the wall made at the ball: its side is at -0.04 and
        // the ball reaches to -0.1, so it has to be pushed out by 0.06.
        EXPECT_GT(Vector3::Dot(ball->GetObject().Position() - before, way), 0.03f);
    }
}

TEST_F(SimulationTest, WhatFloatsAtRestFallsOnceItHasWeight) {
    const Ref<RigidBody> ball = MakeBall({});
    ball->SetGravity(false);
    // Nothing pulls at the ball for four seconds, so it comes to rest in mid-air, with no support
    // whose going could wake it.
    Step(200);
    ball->SetGravity(true);
    Step(25);
    // Half a second of falling is about 1.2 m; waking late would leave it far above that.
    EXPECT_LT(ball->GetObject().Position().y, -0.5f);
}

TEST_F(SimulationTest, LayersDecideWhatMeets) {
    MakeFloor()->SetLayer(Layers::ExtraBody);
    const Ref<RigidBody> weapon = MakeBall({0, 1, 0});
    const Ref<RigidBody> ragdoll = MakeBall({5, 1, 0});
    const Ref<RigidBody> ghost = MakeBall({10, 1, 0});
    weapon->GetObject().SetLayer(Layers::Dropped);
    ragdoll->GetObject().SetLayer(12);
    ghost->GetObject().SetLayer(Layers::Dropped);
    // The ghost has the layer of the weapon, which does land, so this setting alone lets it fall
    // through.
    ghost->SetDetectsCollisions(false);
    Step(100);
    EXPECT_NEAR(weapon->GetObject().Position().y, 0.1f, 0.02f);
    EXPECT_LT(ragdoll->GetObject().Position().y, -5);
    EXPECT_LT(ghost->GetObject().Position().y, -5);
}

TEST_F(SimulationTest, AnOffCentreBodyTurnsAboutItsCentreOfMass) {
    const Ref<Object> object = Make("club", {});
    // The only collider is 1 away from the origin, which puts the centre of mass there too.
    object->Add<SphereCollider>()->SetCentre({1, 0, 0});
    const Ref<RigidBody> body = object->Add<RigidBody>();
    body->SetGravity(false);
    body->SetAngularDrag(0);
    // Half a turn in the 50 steps below. The origin goes round the centre at 1 and ends on its
    // other side, at 2; drag is off so that the turn is complete.
    body->SetAngularVelocity({0, 0, 180 * DegreesToRadians});
    Step(50);
    EXPECT_NEAR(object->PointToWorld({1, 0, 0}).x, 1, 0.01f);
    // The one step not shown yet is 3.6 degrees, which near the end of the half turn changes x by
    // only 0.002.
    EXPECT_NEAR(object->Position().x, 2, 0.01f);
}

TEST_F(SimulationTest, TriggersTellWhatEntersStaysAndLeaves) {
    const Ref<Object> zone = Make("zone", {});
    zone->Add<BoxCollider>()->SetTrigger(true);
    zone->SetLayer(Layers::AmbientZone);
    const Ref<Listener> listener = zone->Add<Listener>();
    // As with contacts, being disabled does not keep a listener from being told.
    listener->SetEnabled(false);
    // As the ears are: a capsule on a child, kinematic, moved by its parent.
    const Ref<Object> player = Make("player", {5, 0, 0});
    const Ref<Object> ears = Make("ears", {5, 0, 0}, player);
    ears->SetLayer(Layers::AmbientListener);
    ears->Add<CapsuleCollider>()->SetTrigger(true);
    const Ref<RigidBody> body = ears->Add<RigidBody>();
    // A kinematic body is not moved by forces, so a mass of zero has to be accepted.
    body->SetMass(0);
    body->SetGravity(false);
    body->SetKinematic(true);

    // Runs one step and compares only what that step has told, since the story is emptied each
    // time. A change therefore has to be told by the very next step, and once.
    const auto expect = [&](const char* what, const char* story) {
        Step();
        EXPECT_EQ(std::exchange(listener->story, ""), story) << what;
    };
    expect("outside", "");
    // The edges of zone and ears meet somewhere between 0.9 and 1.1: here they overlap, further
    // below they no longer do.
    player->SetPosition({0.9f, 0, 0});
    expect("entered", "+ears ");
    const int stays = listener->stays;
    expect("stays", "");
    // One stay for one step, beside an empty story.
    EXPECT_EQ(listener->stays, stays + 1);
    player->SetPosition({1.1f, 0, 0});
    expect("left", "-ears ");
    player->SetPosition({});
    expect("back", "+ears ");
    // The ears do not move. Going inactive counts as leaving, and the collider still exists, so
    // its name can be told.
    ears->SetActive(false);
    expect("deactivated", "-ears ");
    ears->SetActive(true);
    expect("activated", "+ears ");
    ears->Find<Collider>()->SetEnabled(false);
    expect("switched off", "-ears ");
    ears->Find<Collider>()->SetEnabled(true);
    expect("switched on", "+ears ");
    zone->SetActive(false);
    expect("the zone deactivated", "-ears ");
    zone->SetActive(true);
    expect("the zone activated", "+ears ");
    // At once and not at the end of a frame: when the leaving is told there is no collider left to
    // name.
    Object::DestroyNow(player);
    expect("destroyed", "-gone ");
}

TEST_F(SimulationTest, TheMovementTriggerSeesCeilingsButNothingOfItsPlayer) {
    MakeFloor();
    const Ref<Object> player = Make("player", {});
    const Ref<CharacterMover> mover = player->Add<CharacterMover>();
    mover->SetCentre({0, 1, 0});
    const Ref<Object> hit = Make("hit", {0, 1, 0}, player);
    hit->Add<CapsuleCollider>()->SetTrigger(true);
    const Ref<Object> buyZone = Make("buy zone", {});
    buyZone->Add<BoxCollider>()->SetTrigger(true);

    const Ref<Object> room = Make("CharacterControllerTrigger", {}, player);
    room->SetLayer(Layers::MovementTrigger);
    const Ref<Listener> listener = room->Add<Listener>();
    const Ref<CapsuleCollider> capsule = room->Add<CapsuleCollider>();
    capsule->SetTrigger(true);
    // Follows the mover but a little higher, so that the floor under its feet is not touched.
    capsule->SetCentre(mover->Centre() + Vector3(0, 0.05f, 0));
    capsule->SetHeight(mover->Height());
    capsule->SetRadius(mover->Radius() * 0.5f);
    const Ref<RigidBody> body = room->Add<RigidBody>();
    body->SetKinematic(true);
    Step();
    // The capsule overlaps the mover, the hit capsule of the same player and the trigger of the
    // buy zone; none of them may be told.
    EXPECT_EQ(listener->story, "");

    const Ref<Object> ceiling = Make("ceiling", {0, 2.5f, 0});
    ceiling->Add<BoxCollider>();
    Step();
    EXPECT_EQ(listener->story, "+ceiling ");
}

// An arm hangs from a fixed shoulder, straight out along x, and falls.
struct ArmTest : SimulationTest {
    // The base class has set up client and scope by now, so objects can be made in members. The
    // shoulder must come before the arm, which takes it as its parent.
    Ref<Object> shoulder = Make("shoulder", {});
    Ref<Object> arm = Make("arm", {0.5f, 0, 0}, shoulder);
    // Whoever wants another starting pose must set it before the call, as the joint measures its
    // angles from the pose in which it is connected.
    Ref<RigidBody> MakeArm(const CharacterJointSettings& settings) {
        const Ref<RigidBody> fixed = shoulder->Add<RigidBody>();
        // Kinematic, so that the weight of the arm cannot pull the shoulder down.
        fixed->SetKinematic(true);
        shoulder->Add<SphereCollider>()->SetRadius(0.05f);
        // Reaches from 0.1 to 0.9 beside a shoulder of radius 0.05, so the two do not touch and
        // only the joint holds the arm.
        arm->Add<BoxCollider>()->SetSize({0.8f, 0.1f, 0.1f});
        const Ref<RigidBody> body = arm->Add<RigidBody>();
        const Ref<CharacterJoint> joint = arm->Add<CharacterJoint>();
        // Before connecting, so that the joint is made with these limits.
        joint->SetSettings(settings);
        joint->Connect(fixed);
        return body;
    }
};

TEST_F(ArmTest, JointsHoldWithinTheirLimits) {
    CharacterJointSettings settings;
    // In the space of the arm. Its middle is 0.5 from the shoulder, so this is the shoulder
    // itself.
    settings._anchor = {-0.5f, 0, 0};
    settings._axis = {1, 0, 0};
    settings._swingAxis = {0, 0, 1};
    settings._swing1Limit = {30};
    const Ref<RigidBody> body = MakeArm(settings);
    Step(400);
    EXPECT_NEAR(arm->PointToWorld({-0.5f, 0, 0}).Length(), 0, 0.02f) << "it stays in the joint";
    // The arm swings down until the limit stops it, and hangs there at a slant instead of straight
    // down. The joint may give a little under the weight.
    EXPECT_NEAR(Vector3::Angle(arm->Right(), Vector3::Right), 30, 4);
}

TEST_F(ArmTest, TwistHasALowAndAHighLimit) {
    CharacterJointSettings settings;
    settings._anchor = {-0.5f, 0, 0};
    settings._lowTwistLimit = {-20};
    settings._highTwistLimit = {70};
    const Ref<RigidBody> body = MakeArm(settings);
    body->SetGravity(false);
    // The second round starts from the high limit, where the first one has left the arm, and has
    // to turn it through the whole range to the low one.
    for (const float way : {1.0f, -1.0f}) {
        for (int i = 0; i < 200; ++i) {
            // Given anew before each step, as a torque acts over one step only.
            body->AddTorque({0.1f * way, 0, 0});
            Step();
        }
        // Brings an angle such as 340 to -20, so that it can be compared with the low limit.
        EXPECT_NEAR(DeltaAngle(0, arm->Angles().x), way > 0 ? 70 : -20, 6);
    }
}

TEST_F(ArmTest, AJointCountsFromThePoseOfTheMomentOfConnecting) {
    CharacterJointSettings settings;
    settings._anchor = {-0.5f, 0, 0};
    settings._swingAxis = {0, 0, 1};
    settings._swing1Limit = {10};
    arm->SetPosition({0, -0.5f, 0});
    // Turns the right of the arm to point straight down, so that its anchor at -0.5 is again at
    // the shoulder.
    arm->SetAngles({0, 0, 270});
    MakeArm(settings);
    Step(200);
    // Counted from an arm stretched out along x, this pose would be 90 degrees off with only 10
    // allowed, and the joint would pull the arm up.
    EXPECT_NEAR(arm->Position().y, -0.5f, 0.02f) << "it hangs still";
}

// As pooled ragdolls are: built, put away at once, and launched much later in another pose.
TEST_F(ArmTest, AJointHoldsAgainWhenItsBodiesComeBack) {
    CharacterJointSettings settings;
    settings._anchor = {-0.5f, 0, 0};
    settings._swingAxis = {0, 0, 1};
    settings._swing1Limit = {30};
    const Ref<RigidBody> body = MakeArm(settings);
    const Ref<RigidBody> fixed = shoulder->Find<RigidBody>();
    // The second launch starts from the bodies as the first one has left them: flying, turned and
    // with the joint under load.
    for (int launch = 0; launch < 2; ++launch) {
        for (const Ref<RigidBody>& each : {body, fixed}) {
            // Puts the bodies away without taking the joint apart; it is never connected again,
            // yet has to hold after each return.
            each->SetKinematic(true);
            each->SetDetectsCollisions(false);
            each->GetObject().Find<Collider>()->SetEnabled(false);
        }
        Step(5);
        // The shoulder first: the arm is its child and is then placed relative to it, in the pose
        // in which the joint was connected.
        shoulder->SetPosition({3, 5, 0});
        arm->SetLocalPosition({0.5f, 0, 0});
        arm->SetLocalRotation(Quaternion());
        for (const Ref<RigidBody>& each : {body, fixed}) {
            // Set while the bodies are kinematic, so that the velocities have to last until they
            // are let go a few lines below.
            each->SetVelocity({2, 0, 0});
            each->SetAngularVelocity({});
            each->SetDetectsCollisions(true);
            each->SetKinematic(false);
            each->GetObject().Find<Collider>()->SetEnabled(true);
        }
        // Pushes only the arm, so the joint has to pass the movement on to the shoulder or come
        // apart.
        body->AddImpulse({0, 3, 0});
        Step(50);
        EXPECT_NEAR(Vector3::Distance(arm->PointToWorld({-0.5f, 0, 0}), shoulder->Position()), 0, 0.05f)
            << launch;
        // The limit of 30 degrees, with 6 more for how far the joint may give.
        EXPECT_LT(Vector3::Angle(arm->Right(), shoulder->Right()), 36) << launch;
        // It starts at 3 and flies at about 2 m/s for a second, so it must have come well past 4.
        EXPECT_GT(shoulder->Position().x, 4);
    }
}

// A body of 11 capsules, shot down a flight of stairs.
TEST_F(SimulationTest, ARagdollFallsDownStairsInOnePiece) {
    for (int i = 0; i < 12; ++i) {
        // Each top is 0.2 lower and 0.3 further on than the last. The twelfth is at -2.2, so the
        // floor at -2.4 is one more stair down.
        const Ref<Object> stair = Make("stair", {0, -0.2f * i - 0.5f, i * 0.3f});
        stair->Add<BoxCollider>()->SetSize({4, 1, 0.3f});
    }
    MakeFloor(-2.4f);

    struct Bone {
        const char* name;
        // The number of another bone, or -1 for none. A parent has to stand before its children,
        // because its body is looked up while theirs are made.
        int parent;
        // In the world, in the pose in which the ragdoll is built.
        Vector3 joint;
        // Negative for what hangs down: the capsule of the left calf has its centre 0.225 below
        // its joint.
        float length;
        float radius;
        float mass;
    };
    // Each hangs down, or stands up, from its joint.
    constexpr Bone bones[] = {
        {"Hip", -1, {0, 1, 0}, 0.2f, 0.13f, 12},
        {"Spine", 0, {0, 1.12f, 0}, 0.35f, 0.14f, 18},
        {"Head", 1, {0, 1.5f, 0}, 0.25f, 0.1f, 5},
        {"LeftArm", 1, {-0.2f, 1.42f, 0}, -0.28f, 0.05f, 2.5f},
        {"LeftForearm", 3, {-0.2f, 1.14f, 0}, -0.28f, 0.045f, 1.5f},
        {"RightArm", 1, {0.2f, 1.42f, 0}, -0.28f, 0.05f, 2.5f},
        {"RightForearm", 5, {0.2f, 1.14f, 0}, -0.28f, 0.045f, 1.5f},
        {"LeftThigh", 0, {-0.1f, 0.95f, 0}, -0.42f, 0.08f, 7},
        {"LeftCalf", 7, {-0.1f, 0.52f, 0}, -0.45f, 0.06f, 4},
        {"RightThigh", 0, {0.1f, 0.95f, 0}, -0.42f, 0.08f, 7},
        {"RightCalf", 9, {0.1f, 0.52f, 0}, -0.45f, 0.06f, 4},
    };
    std::vector<Ref<RigidBody>> bodies;
    for (const Bone& bone : bones) {
        const Ref<Object> object =
            Make(bone.name, bone.joint,
                 bone.parent < 0 ? nullptr : Ref<Object>(&bodies[bone.parent]->GetObject()));
        const Ref<CapsuleCollider> capsule = object->Add<CapsuleCollider>();
        capsule->SetCentre({0, bone.length / 2, 0});
        capsule->SetHeight(std::abs(bone.length));
        capsule->SetRadius(bone.radius);
        const Ref<RigidBody> body = object->Add<RigidBody>();
        body->SetMass(bone.mass);
        if (bone.parent >= 0) {
            const Ref<CharacterJoint> joint = object->Add<CharacterJoint>();
            CharacterJointSettings settings;
            // Bones 3 and 5 are the upper arms, so the forearms may bend by 80 degrees and the
            // other limbs by 45.
            settings._swing1Limit =
                settings._swing2Limit = {bone.parent == 3 || bone.parent == 5 ? 80.0f : 45.0f};
            // Along the bone, so that twisting is turning about its own length.
            settings._axis = {0, 1, 0};
            settings._swingAxis = {1, 0, 0};
            // Lets the simulation move a body back into its joint when it is further off than the
            // distance, here 2 cm.
            settings._projection = true;
            settings._projectionDistance = 0.02f;
            joint->SetSettings(settings);
            joint->Connect(bodies[bone.parent]);
        }
        // In the order of the bones, so that one number finds both a bone and its body.
        bodies.push_back(body);
    }
    bodies[1]->AddImpulse({20, 30, 120});
    float widest = 0;
    for (int i = 0; i < 500; ++i) {
        Step();
        // From 1, as the hip hangs from nothing.
        for (size_t j = 1; j < bodies.size(); ++j) {
            const Vector3 joint = bodies[j]->GetObject().Position();
            // No bone was turned when the ragdoll was built, so the difference of two joints in
            // the world is also the place in the space of the parent: for the head 0.38 above the
            // joint of the spine.
            const Vector3 at = bodies[bones[j].parent]->GetObject().PointToWorld(
                bones[j].joint - bones[bones[j].parent].joint);
            // Kept over the whole fall, because a limb that is torn out on a stair and comes back
            // later would not be seen at the end.
            widest = std::max(widest, Vector3::Distance(joint, at));
        }
    }
    EXPECT_LT(widest, 0.05f) << "limbs stay in their joints";
    for (const Ref<RigidBody>& body : bodies) {
        EXPECT_LT(body->Velocity().Length(), 0.3f) << body->GetObject().Name() << " lies still";
        EXPECT_GT(body->GetObject().Position().y, -2.45f)
            << body->GetObject().Name() << " is above the floor";
        // Came to lie well down the stairs, not where it was pushed.
        EXPECT_GT(body->GetObject().Position().z, 1);
    }
}

TEST_F(SimulationTest, ClothHangsFromItsPoleAndFollowsTheWind) {
    const Ref<TestSurface> flag = MakeRef<TestSurface>();
    constexpr int size = 5;
    // Six by six vertices, 0.2 apart, make a square of 1 m.
    for (int y = 0; y <= size; ++y) {
        for (int x = 0; x <= size; ++x) flag->vertices.push_back({0.2f * x, 0.2f * y, 0});
    }
    for (int y = 0; y < size; ++y) {
        for (int x = 0; x < size; ++x) {
            const int at = y * (size + 1) + x;
            // Two triangles for each square of the grid. With six vertices in a row, the first
            // square gives 0, 6, 1 and 1, 6, 7.
            for (const int corner : {at, at + size + 1, at + 1, at + 1, at + size + 1, at + size + 2}) {
                flag->triangles.push_back(corner);
            }
        }
    }
    const Ref<Object> object = Make("flag", {0, 3, 0});
    object->Add<ShownMesh>()->surface = flag;
    const Ref<Cloth> cloth = object->Add<Cloth>();
    // About three times as strong as gravity, so that the flag is blown out rather than left
    // hanging.
    cloth->SetExternalAcceleration({0, 0, 30});
    Step(300);
    // The simulated vertices are read from the surface itself, in which this one has not moved at
    // all.
    EXPECT_EQ(flag->vertices[0], Vector3(0, 0, 0)) << "held by the pole";
    const Vector3 corner = flag->vertices.back();
    EXPECT_GT(corner.z, 0.5f) << "blown along";
    // The corner began 1 m from this point of the pole. Wherever the wind takes it, the cloth
    // between them should keep about that length.
    EXPECT_NEAR(Vector3::Distance(corner, {0, 1, 0}), 1, 0.15f) << "not stretched";
    cloth->SetExternalAcceleration({});
    Step(600);
    // Without wind, the corner sinks from the height of 1 at which it was made.
    EXPECT_LT(flag->vertices.back().y, 0.4f) << "it hangs down";
}

// 30 bodies and a mover, driven for 10,000 frames: nothing may depend on addresses or on time.
std::string Play() {
    // A client of its own, so that nothing of one run is left for the next.
    Client client;
    Client::Scope scope(client);
    const auto make = [](Vector3 place) {
        const Ref<Object> object = Object::Make("thing");
        object->SetPosition(place);
        return object;
    };
    make({0, -0.5f, 0})->Add<BoxCollider>()->SetSize({40, 1, 40});
    const Ref<Object> ramp = make({4, 0, 0});
    ramp->Add<ShownMesh>()->surface = MakeRamp();
    ramp->Add<MeshCollider>();
    std::vector<Ref<RigidBody>> bodies;
    for (int i = 0; i < 30; ++i) {
        // Staggered in height and close together, so that boxes and balls fall onto each other:
        // the order in which many contacts are solved then matters for the result.
        const Ref<Object> object = make({float(i % 5), 1.0f + i * 0.4f, float(i % 3) * 0.3f});
        if (i % 2) {
            object->Add<BoxCollider>()->SetSize({0.5f, 0.3f, 0.2f});
        } else {
            object->Add<SphereCollider>()->SetRadius(0.2f);
        }
        bodies.push_back(object->Add<RigidBody>());
    }
    const Ref<CharacterMover> mover = make({-5, 1, 0})->Add<CharacterMover>();
    for (int frame = 0; frame < 10000; ++frame) {
        // Wanders about and is pressed down in each frame, so that it stays on the ground and
        // meets bodies.
        mover->Move(Vector3(std::sin(frame * 0.01f), -1, std::cos(frame * 0.013f)) * 0.05f);
        // Wakes a body every 400 frames, each time the next one: number 0 in frame 0, number 1 in
        // frame 400.
        if (frame % 400 == 0) bodies[frame / 400 % bodies.size()]->AddImpulse({1, 5, 0.5f});
        Loop::Step(1.0f / 60);
    }
    std::string places;
    const auto tell = [&](const Object& object) {
        const Vector3 place = object.Position();
        const Quaternion turn = object.Rotation();
        char text[200];
        // Hexadecimal, which gives a float without rounding, so that a difference in the last bit
        // shows as well.
        snprintf(text, sizeof text, "%a %a %a %a %a\n", place.x, place.y, place.z, turn.x, turn.w);
        places += text;
    };
    for (const Ref<RigidBody>& body : bodies) tell(body->GetObject());
    tell(mover->GetObject());
    return places;
}

TEST(PhysicsTest, TheSameSceneGivesTheSamePlaces) {
    const std::string first = Play();
    // Other addresses for the second run.
    const std::vector<std::string> scattered(1000, std::string(777, 'x'));
    EXPECT_EQ(Play(), first);
}

TEST_F(SimulationTest, APartCountsOnlyForTheBodyThatHasIt) {
    MakeFloor();
    const Ref<RigidBody> first = MakeBall({0, 1, 0}), second = MakeBall({5, 1, 0});
    // The part has three times the radius of the ball around the same centre, so the body that has
    // it lies at 0.3 instead of 0.1.
    const Ref<Object> part = Make("part", {5, 1, 0}, &second->GetObject());
    part->Add<SphereCollider>()->SetRadius(0.3f);
    const auto heights = [&](float a, float b) {
        Step(150);
        EXPECT_NEAR(first->GetObject().Position().y, a, 0.01f);
        EXPECT_NEAR(second->GetObject().Position().y, b, 0.01f);
    };
    heights(0.1f, 0.3f);
    // Does not keep the place in the world: the part goes to the middle of its new body. The old
    // body gets no other change and must still notice that it has lost the part.
    part->SetParent(&first->GetObject(), false);
    // Lifted, as the larger part would otherwise begin inside the floor.
    first->GetObject().SetPosition({0, 1, 0});
    heights(0.3f, 0.1f);
    Object::Destroy(part);
    heights(0.1f, 0.1f);
}

TEST_F(SimulationTest, APartThatIsOffGoesWithItsBody) {
    const Ref<Object> player = Make("player", {0, 1, 0});
    // Switched off from the start, so it is not in the simulation itself when its body comes and
    // goes.
    Object::MakeWith<SphereCollider>("head", player)->SetEnabled(false);
    player->Add<RigidBody>();
    // Before any step, so body and part are gone again when the next step takes over the changes.
    Object::DestroyNow(player);
    Step();
    // The next body is simulated without what is left of the last one.
    const Ref<RigidBody> ball = MakeBall({0, 1, 0});
    Step(10);
    // Falling freely for 0.2 s takes it to about 0.8. The ball starts where the head was, so
    // anything left there would be in its way.
    EXPECT_LT(ball->GetObject().Position().y, 0.9f);
}

TEST_F(SimulationTest, APartCanBeMovedWhileItsBodyMoves) {
    const Ref<RigidBody> ball = MakeBall({0, 1, 0});
    const Ref<Object> arm = Make("arm", {0, 1, 0}, &ball->GetObject());
    const Ref<SphereCollider> part = arm->Add<SphereCollider>();
    Step(5);
    // The arm gets a place of its own while the simulation is also moving its parent.
    arm->SetLocalPosition({5, 0, 0});
    // No step lies between, so the query itself has to find the part in its new place.
    const auto found = Physics::CastRay({5, 9, 0}, -Vector3::Up, 20);
    ASSERT_TRUE(found);
    EXPECT_EQ(found->collider, part);
}

// As a gun that somebody drops in the moment in which the match ends.
TEST_F(SimulationTest, NothingTouchesWhatHasGoneInMidFlight) {
    Make("wall", {5, 0, 0})->Add<BoxCollider>()->SetSize({0.1f, 10, 10});
    MakeBall({0, -5, 0})->SetKinematic(true);
    Ref<RigidBody> ball = MakeBall({});
    ball->SetContinuous(true);
    // This is 8 m in one step, so the ball would pass the wall at 5 within the first one.
    ball->SetVelocity({400, 0, 0});
    Step(2);
    // The wall begins at 4.95 and the ball would just touch it at 4.85. It is a little further in,
    // so the two are in contact when the ball goes.
    EXPECT_NEAR(ball->GetObject().Position().x, 4.87f, 0.01f);
    ball->GetObject().SetActive(false);
    Object::Destroy(&ball->GetObject());
    // Drops the last reference held here, so that nothing in the test keeps the body alive.
    ball = nullptr;
    // Nothing is left to compare: these steps must simply get by without the body that was in
    // contact a moment ago.
    Step(2);
}

}  // namespace
}  // namespace game
