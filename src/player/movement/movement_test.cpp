#include <gtest/gtest.h>

#include <cmath>
#include <random>

#include "engine/base/log.h"
#include "engine/maths/maths.h"
#include "player/movement/movement_modifiers.h"
#include "player/movement/test_walker.h"

namespace game {
namespace {

constexpr MovementInputs still{};
constexpr MovementInputs ahead{0, 1, false, false};
constexpr MovementInputs jump{0, 0, false, true};
constexpr MovementInputs crouch{0, 0, true, false};

class Movement : public testing::Test {
protected:
    Movement() { Loop::Step(0); }
    static void Floor() { TestWalker::Box({-100, -1, -100}, {100, 0, 100}); }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(Movement, LegsObeyAtOnce) {
    Floor();
    TestWalker walker;
    walker.Walk(still, 0.5f);
    EXPECT_EQ(walker.movement->CurrentStateEnum(), MovementStateId::Idle);
    const float full = walker.movement->CharacterMaxWalkSpeed();
    walker.Step(ahead);
    EXPECT_GT(walker.Speed(), full * 0.1f);
    walker.Walk(ahead, 0.1f);
    EXPECT_NEAR(walker.Speed(), full, 0.01f);
    EXPECT_EQ(walker.movement->CurrentStateEnum(), MovementStateId::Walk);
    // The other way round, and to a halt: no longer than a tenth of a second each.
    walker.Walk({0, -1}, 0.2f);
    EXPECT_NEAR(walker.movement->Velocity().z, -full, 0.01f);
    walker.Walk(still, 0.1f);
    const Vector3 end = walker.Place();
    walker.Walk(still, 1);
    EXPECT_EQ(walker.Place(), end);
    EXPECT_NEAR(end.y, 0, 0.001f);
    // A slanted stick isn't faster.
    walker.Walk({1, 1}, 0.3f);
    EXPECT_NEAR(walker.Speed(), full, 0.01f);
    EXPECT_EQ(log.Text(), "");
}

TEST_F(Movement, StepsDontStopAnybody) {
    Floor();
    for (int i = 0; i < 10; ++i) TestWalker::Box({-5, 0, 2 + float(i) * 0.35f}, {5, 0.2f * float(i + 1), 20});
    TestWalker walker;
    walker.Walk(ahead, 0.2f);
    for (const float way : {1.0f, -1.0f}) {
        float farthest = 0;
        float slowest = 100;
        for (const float start = walker.time; walker.time < start + 1;) {
            const float y = walker.Place().y;
            walker.Step({0, way});
            farthest = std::max(farthest, std::abs(walker.Place().y - y));
            if (walker.time > start + 0.2f) slowest = std::min(slowest, walker.Speed());
            if (walker.time > start + 0.2f)
                EXPECT_EQ(walker.movement->CurrentStateEnum(), MovementStateId::Walk);
        }
        EXPECT_GT(slowest, 4.9f);
        // Over the edges they roll.
        EXPECT_LT(farthest, 0.12f);
    }
}

TEST_F(Movement, TheStepsOfTheTownAreASlopeToTheFeet) {
    Assets::Load<Object>("Levels/Sandstone/Town")->Clone();
    for (const float way : {1.0f, -1.0f}) {
        TestWalker walker({21.5f, way > 0 ? 0.05f : 1.05f, way > 0 ? 0.0f : 6.5f});
        walker.Walk({0, way}, 0.3f);
        float last = 0;
        float roughest = 0;
        while (way > 0 ? walker.Place().z < 6.5f : walker.Place().z > 1) {
            ASSERT_LT(walker.time, 3);
            const float y = walker.Place().y;
            walker.Step({0, way});
            const float rise = walker.Place().y - y;
            roughest = std::max(roughest, std::abs(rise - last));
            last = rise;
        }
        // The square above is paved.
        EXPECT_NEAR(walker.Place().y, way > 0 ? 1.03f : 0, 0.01f);
        EXPECT_LT(roughest, 0.04f);
    }
}

TEST_F(Movement, AJumpIsOneLeapAndCostsSpeedWhenItWasHigh) {
    Floor();
    TestWalker walker;
    const Ref<WalkerEars> ears = walker.ears;
    walker.Walk(ahead, 0.5f);
    ears->heard.clear();
    walker.Step({0, 1, false, true});
    walker.Step(ahead);
    EXPECT_EQ(ears->heard, "J");
    EXPECT_NEAR(walker.movement->Velocity().y, 6.2f - 16 * TestWalker::frame, 0.001f);
    float highest = 0;
    while (ears->heard == "J" && walker.time < 3) {
        walker.Step(ahead);
        highest = std::max(highest, walker.Place().y);
    }
    EXPECT_EQ(ears->heard, "JL");
    EXPECT_NEAR(highest, 6.2f * 6.2f / 32, 0.06f);
    EXPECT_NEAR(ears->landValue, 6.2f / 16, 0.05f);
    // The feet are slow for a moment, then as before.
    walker.Walk(ahead, 0.1f);
    EXPECT_LT(walker.Speed(), 4.9f);
    walker.Walk(ahead, 0.4f);
    EXPECT_NEAR(walker.Speed(), 5, 0.01f);

    MovementModifiers::Current->NoLandingDelay = true;
    walker.Step({0, 1, false, true});
    walker.Walk(ahead, 0.95f);
    EXPECT_EQ(ears->heard, "JLJL");
    EXPECT_NEAR(walker.Speed(), 5, 0.01f);
}

TEST_F(Movement, InTheAirTheWayFollowsHeadAndStickTogether) {
    Floor();
    struct Case {
        const char* what;
        MovementInputs stick;
        // Degrees a second to the right.
        float turning;
        float leastTurned, mostTurned;
        float leastSpeed, mostSpeed;
    };
    for (const Case& jump : {Case{"nothing", still, 0, 0, 0.1f, 4.9f, 5.1f},
                             {"looks about", still, 150, 0, 0.1f, 4.9f, 5.1f},
                             {"stick and head to the right", {1, 0}, 150, 30, 100, 4, 6.3f},
                             {"stick to the right, head to the left", {1, 0}, -150, -20, 20, 4, 6.3f},
                             {"pulls back", {0, -1}, 0, 170, 190, 1.1f, 1.3f}}) {
        TestWalker walker;
        walker.Walk(ahead, 0.5f);
        walker.Step({0, 1, false, true});
        walker.Step(still);
        for (int i = 1; i <= 30; ++i) {
            walker.movement->MovementDirector().SetAngles({0, jump.turning * float(i) / 60, 0});
            walker.Step(jump.stick);
        }
        const Vector3 velocity = walker.movement->Velocity();
        const float turned = std::atan2(velocity.x, velocity.z) * RadiansToDegrees;
        EXPECT_GE(std::abs(turned), jump.leastTurned) << jump.what;
        EXPECT_LE(std::abs(turned), jump.mostTurned) << jump.what;
        EXPECT_GT(walker.Speed(), jump.leastSpeed) << jump.what;
        EXPECT_LT(walker.Speed(), jump.mostSpeed) << jump.what;
        Object::DestroyNow(Ref<Object>(&walker.movement->GetObject()));
    }
}

TEST_F(Movement, AJumpTakesOneOntoACrate) {
    Floor();
    const Ref<Object> crate = TestWalker::Box({-5, 0, 2}, {5, 1.2f, 5});
    // From a run, and from right before it.
    for (const float run : {0.25f, 1.0f}) {
        TestWalker walker;
        walker.Walk(ahead, run);
        walker.Step({0, 1, false, true});
        walker.Walk(ahead, 0.7f);
        walker.Walk(still, 0.3f);
        EXPECT_NEAR(walker.Place().y, 1.2f, 0.01f) << "after " << run << " s at " << walker.Place().z;
        Object::DestroyNow(Ref<Object>(&walker.movement->GetObject()));
    }

    // Onto a higher one they come on the way up. That is no fall, and costs no speed.
    Object::DestroyNow(crate);
    TestWalker::Box({-5, 0, 4}, {5, 1.4f, 9});
    TestWalker walker({0, 0, 0});
    walker.Walk(ahead, 0.4f);
    walker.Step({0, 1, false, true});
    walker.Walk(ahead, 0.6f);
    EXPECT_NEAR(walker.Place().y, 1.4f, 0.01f) << walker.Place().z;
    EXPECT_LT(walker.ears->landValue, 0.1f);
}

TEST_F(Movement, WhoRunsOffAnEdgeFallsAndFliesNowhereElse) {
    TestWalker::Box({-5, -1, -5}, {5, 0, 5});
    TestWalker::Box({-5, -6, 5}, {5, -4, 50});
    TestWalker walker;
    const Ref<WalkerEars> ears = walker.ears;
    // Who died on the way up begins the next life on the ground.
    walker.Walk(jump, 0.2f);
    walker.movement->GetObject().SetPosition({});
    walker.movement->OnInitialize(Team::Ct);
    ears->heard.clear();
    float highest = 0;
    for (int i = 0; i < 150; ++i) {
        walker.Step(ahead);
        highest = std::max(highest, walker.Place().y);
    }
    EXPECT_LT(highest, 0.01f);
    EXPECT_NEAR(walker.Place().y, -4, 0.001f);
    EXPECT_EQ(ears->heard, "L");
    EXPECT_NEAR(ears->landValue, std::sqrt(2 * 4.0f / 16), 0.15f);
}

TEST_F(Movement, UnderALowCeilingOneStaysDown) {
    Floor();
    TestWalker::Box({-5, 1.5f, 2}, {5, 2, 6});
    TestWalker walker;
    const Ref<WalkerEars> ears = walker.ears;
    walker.Walk(ahead, 0.7f);
    EXPECT_LT(walker.Place().z, 2);
    walker.Walk({0, 1, true}, 1);
    EXPECT_NEAR(walker.Speed(), 5 * 0.45f, 0.01f);
    EXPECT_NEAR(walker.movement->translationData.standCoefficient, 0, 0.001f);
    // Neither upright nor off the ground.
    walker.Walk({0, 1, false, true}, 0.5f);
    EXPECT_EQ(walker.movement->CurrentStateEnum(), MovementStateId::Crouch);
    EXPECT_EQ(ears->heard, "C");
    walker.Walk(ahead, 2);
    EXPECT_EQ(walker.movement->CurrentStateEnum(), MovementStateId::Walk);
    EXPECT_EQ(ears->heard, "CS");
    EXPECT_GT(walker.Place().z, 6);
}

TEST_F(Movement, TheBodyTurnsAfterTheHead) {
    Floor();
    TestWalker walker;
    walker.Walk(still, 0.2f);
    Object& root = walker.movement->MovementDirector();
    const Object& body = walker.movement->CharacterTransform();
    root.SetAngles({0, 59, 0});
    walker.Walk(still, 0.5f);
    EXPECT_NEAR(body.Angles().y, 0, 0.01f);
    EXPECT_TRUE(walker.Shown().Is("Idle"));
    root.SetAngles({0, 270, 0});
    walker.Walk(still, 0.1f);
    EXPECT_TRUE(walker.Shown().Is("Rotate"));
    walker.Walk(still, 0.5f);
    EXPECT_NEAR(body.Angles().y, 270, 0.01f);
    // While running it looks ahead.
    root.SetAngles({0, 0, 0});
    walker.Walk(ahead, 1);
    EXPECT_LE(std::abs(DeltaAngle(body.Angles().y, 0)), 1);
}

TEST_F(Movement, FeetMoveWheneverTheBodyDoes) {
    Floor();
    TestWalker walker;
    walker.Walk(crouch, 1);
    EXPECT_TRUE(walker.Shown().Is("CrouchIdle"));
    walker.Walk({0, 1, true}, 0.3f);
    EXPECT_TRUE(walker.Shown().Is("Crouch"));
    walker.Walk(crouch, 0.5f);
    EXPECT_TRUE(walker.Shown().Is("CrouchIdle"));
    walker.Walk({1, 0, true}, 0.3f);
    EXPECT_TRUE(walker.Shown().Is("Crouch"));
    walker.Walk(ahead, 0.3f);
    EXPECT_TRUE(walker.Shown().Is("Walk"));
}

// Everything that keys and a mouse can do, at frames of all lengths.
std::vector<Vector3> Wander(int seed) {
    Client client;
    const Client::Scope scope(client);
    Loop::Step(0);
    const CapturedLog log;
    TestWalker::Box({-100, -1, -100}, {100, 0, 100});
    std::minstd_rand random(seed);
    const auto between = [&](float low, float high) {
        return low + (high - low) * float(random() % 1000) / 1000;
    };
    for (int i = 0; i < 40; ++i) {
        const Vector3 low{between(-12.0f, 12.0f), 0, between(-12.0f, 12.0f)};
        TestWalker::Box(low, low + Vector3(2, between(0.1f, 2.0f), 2));
    }
    TestWalker walker({0, 3, 0});
    std::vector<Vector3> places;
    MovementInputs inputs;
    float yaw = 0;
    for (int i = 0; i < 3000; ++i) {
        if (i % 20 == 0) inputs = {between(-1.0f, 1.0f), between(-1.0f, 1.0f), random() % 4 == 0};
        inputs.jump = random() % 30 == 0;
        yaw += between(-5.0f, 5.0f);
        walker.movement->MovementDirector().SetAngles({0, yaw, 0});
        walker.Step(inputs, i % 50 == 0 ? 0 : between(0.005f, 0.04f));
        places.push_back(walker.Place());
    }
    return places;
}

TEST_F(Movement, TheSameInputsGiveTheSameWay) {
    const std::vector<Vector3> places = Wander(7);
    EXPECT_EQ(places, Wander(7));
    EXPECT_NE(places, Wander(8));
    for (const Vector3 place : places) {
        // Neither through the floor nor lost: a frame without length is only a frame.
        ASSERT_GT(place.y, -0.05f);
        ASSERT_LT(place.Length(), 90);
    }
}

// --- what others see of it ---

TEST_F(Movement, SnapshotsAreSmallAndRoundTowardZero) {
    MovementSnapshot snapshot;
    snapshot.position = {1, 2, 3};
    snapshot.rotation = {10, 123.456f, 5};
    snapshot.velocity = {150, -3.211f, 0};
    snapshot.stateId = MovementStateId::Crouch;
    EXPECT_EQ(WriteRecord(snapshot).size(), 26u);
    snapshot.events = TimedEvents<MovementEventData>({{1, 10, {}}, {2, 11, {0.5f}}});
    const auto bytes = WriteRecord(snapshot);
    EXPECT_EQ(bytes.size(), 44u);
    const auto read = ReadRecord<MovementSnapshot>(bytes);
    EXPECT_EQ(read.position, snapshot.position);
    EXPECT_EQ(read.rotation, Vector3(0, 123.45f, 0));
    EXPECT_EQ(read.velocity, Vector3(100, -3.21f, 0));
    EXPECT_EQ(read.stateId, MovementStateId::Crouch);
    ASSERT_EQ(read.events.Count(), 2u);
    EXPECT_EQ(read.events.begin()[1].Payload.landValue, 0.5f);
    for (size_t size = 0; size < bytes.size(); ++size)
        EXPECT_THROW(ReadRecord<MovementSnapshot>({bytes.data(), size}), ArgumentOutOfRangeException);
}

TEST_F(Movement, BetweenSnapshotsANewStateShowsWhenItBegan) {
    MovementSnapshot from;
    from.time = 10;
    from.rotation.y = 350;
    from.stateId = MovementStateId::Walk;
    from.stateEnterTime = 5;
    MovementSnapshot to = from;
    to.time = 11;
    to.position = {4, 0, 0};
    to.rotation.y = 10;
    to.stateId = MovementStateId::Jump;
    to.stateEnterTime = 10.5f;
    MovementInterpolator interpolator;
    struct Case {
        float t, x, yaw;
        MovementStateId state;
        float entered;
    };
    for (const Case& at : {Case{-0.2f, 0, 350, MovementStateId::Walk, 5},
                           {0.5f, 2, 360, MovementStateId::Walk, 5},
                           {0.75f, 3, 365, MovementStateId::Jump, 10.5f},
                           {1.5f, 4, 370, MovementStateId::Jump, 10.5f}}) {
        const MovementSnapshot& between = interpolator.Interpolate(from, to, at.t);
        EXPECT_EQ(between.position.x, at.x) << at.t;
        EXPECT_EQ(between.rotation.y, at.yaw) << at.t;
        EXPECT_EQ(between.stateId, at.state) << at.t;
        EXPECT_EQ(between.stateEnterTime, at.entered) << at.t;
    }
}

TEST_F(Movement, OthersHearEachEventOnce) {
    Floor();
    TestWalker own;
    TestWalker shown({50, 0, 0});
    const Ref<WalkerEars> ears = shown.ears;
    MovementInterpolator interpolator;
    MovementSnapshot from = own.movement->GetSnapshot();
    from.position.x = 50;
    for (int i = 0; i < 60; ++i) {
        // 15 snapshots a second, played back in 60 frames.
        for (int frame = 0; frame < 4; ++frame) own.Step({0, 1, i > 40, i == 10 && frame == 0});
        MovementSnapshot to = ReadRecord<MovementSnapshot>(WriteRecord(own.movement->GetSnapshot()));
        to.time = own.time;
        to.position.x += 50;
        for (int frame = 0; frame < 4; ++frame)
            shown.movement->SetSnapshot(interpolator.Interpolate(from, to, float(frame) / 4));
        from = to;
        if (i == 40) EXPECT_EQ(ears->heard, "JL");
    }
    EXPECT_EQ(ears->heard.substr(0, 3), "JLC");
    EXPECT_EQ(ears->heard.find('S'), std::string::npos);
    EXPECT_NEAR(shown.Place().z, own.Place().z, 0.3f);
    EXPECT_NEAR(shown.Speed(), own.Speed(), 0.01f);
    EXPECT_EQ(shown.movement->CurrentStateEnum(), MovementStateId::Crouch);
}

TEST_F(Movement, DamagedSnapshotsChangeNothing) {
    TestWalker walker({1, 2, 3});
    MovementSnapshot snapshot = walker.movement->GetSnapshot();
    snapshot.stateId = MovementStateId::Crouch;
    for (const float wrong : {NAN, INFINITY}) {
        snapshot.position = {0, wrong, 0};
        walker.movement->SetSnapshot(snapshot);
        EXPECT_EQ(walker.Place(), Vector3(1, 2, 3));
        EXPECT_EQ(walker.movement->CurrentStateEnum(), MovementStateId::Walk);
    }
    EXPECT_EQ(log.Count("[MovementController] SetSnapshot position is NaN"), 2);
    snapshot.position = {4, 5, 6};
    snapshot.stateId = MovementStateId(5);
    walker.movement->SetSnapshot(snapshot);
    EXPECT_EQ(walker.Place(), Vector3(4, 5, 6));
    EXPECT_EQ(walker.movement->CurrentStateEnum(), MovementStateId::Walk);
    EXPECT_EQ(log.Count("State Instance Not Found"), 1);
}

}  // namespace
}  // namespace game
