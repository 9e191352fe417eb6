/*
 * Checks how one player's body looks in another's world, with two players in a simulated room.
 * Inputs are set for ann, frames are run, and her bones are read as bob has them. The tests cover
 * planted feet and steps, sway that shows only while drawing, removal in the middle of a frame,
 * and the reaction to a hit.
 */
#include <gtest/gtest.h>

#include "player/aim/aim_controller.h"
#include "player/movement/movement_controller.h"
#include "player/test_players.h"

namespace game {
namespace {

// What bob sees of ann.
class BodiesOfOthers : public testing::Test {
protected:
    BodiesOfOthers() {
        players.Add("ann", Team::Ct, {});
        players.Add("bob", Team::Tr, {3, 0, 0});
        // Gives both players time to appear and settle before a test reads any bones.
        players.Run(0.5f);
    }
    // Runs the look in bob's world, where ann is one of the others; her own view of herself
    // wouldn't do for these tests.
    template <class F>
    auto Seen(F&& look) {
        return players.As("bob", [&] { return look(*players.Find("ann")); });
    }
    Vector3 Ankle(bool right) {
        return Seen([&](const PlayerController& ann) {
            return (right ? ann.BipedMap()->RightFoot : ann.BipedMap()->LeftFoot)->Position();
        });
    }

    TestPlayers players;
};

TEST_F(BodiesOfOthers, StopAndTurnInSteps) {
    players.inputs["ann"].Vertical = 1;
    players.Run(1);
    players.inputs["ann"].Vertical = 0;
    const auto speed = [&] {
        return Seen([](const PlayerController& ann) {
            return ann.MovementController()->translationData.HorizontalSpeed();
        });
    };
    // Waits until she is below the speed at which Footwork counts a body as standing, for 60
    // frames at most, so that a body that never stops can't hang the test.
    for (int i = 0; i < 60 && speed() >= 0.4f; ++i) players.room.Frame();
    // The first round turns nothing and watches the feet settle after the stop; the second turns
    // her on the spot.
    for (const float turn : {0.0f, 120.0f}) {
        players.inputs["ann"].AimDelta = {0, turn};
        players.room.Frame();
        players.inputs["ann"].AimDelta = {};
        Vector3 before[2]{Ankle(false), Ankle(true)};
        int lifted[2]{};
        for (int i = 0; i < 90; ++i) {
            players.room.Frame();
            for (int foot = 0; foot < 2; ++foot) {
                const Vector3 now = Ankle(foot == 1), last = std::exchange(before[foot], now);
                // A resting ankle is 0.085 m up, so above 0.1 the foot is in a step, while below
                // 0.09 it counts as on the ground.
                lifted[foot] += now.y > 0.1f;
                // What is on the ground doesn't slide.
                if (now.y < 0.09f && last.y < 0.09f)
                    EXPECT_LT(Vector2(now.x - last.x, now.z - last.z).Length(), 0.012f)
                        << turn << ", frame " << i;
            }
        }
        EXPECT_GT(lifted[0] + lifted[1], 5) << turn;
        // Both feet must have come to their own places, not to the same one.
        EXPECT_GT(Vector3::Distance(before[0], before[1]), 0.2f) << turn;
    }
}

// Compares the pose at RoomSend with the one at Draw in each frame. Turning and braking may move
// the drawn chest and gaze, but the head stays in place, and after the frame the bones must be
// back as they were at RoomSend.
TEST_F(BodiesOfOthers, SwingToRestInThePictureAlone) {
    struct Pose {
        Vector3 head;
        Quaternion gaze;
        Quaternion chest;
    };
    const auto pose = [&] {
        const BipedMap& map = *players.Find("ann")->BipedMap();
        return Pose{map.Head->Position(), map.Head->Rotation(), map.Spine2->Rotation()};
    };
    Pose hit, drawn;
    players.As("bob", [&] {
        Loop::Add(FramePhase::RoomSend, [&] { hit = pose(); });
        Loop::Add(FramePhase::Draw, [&] { drawn = pose(); });
    });
    // How far the head looks ahead, and how far the chest is from its place, at most.
    const auto run = [&](float seconds) {
        Vector2 most;
        for (float time = 0; time < seconds; time += 0.016f) {
            players.room.Frame();
            most.x = std::max(most.x, Quaternion::Angle(hit.gaze, drawn.gaze));
            most.y = std::max(most.y, Quaternion::Angle(hit.chest, drawn.chest));
            EXPECT_LT(Vector3::Distance(hit.head, drawn.head), 0.001f);
            const Pose after = players.As("bob", pose);
            EXPECT_LT(Vector3::Distance(hit.head, after.head), 0.0001f);
            EXPECT_LT(Quaternion::Angle(hit.gaze, after.gaze), 0.1f);
            EXPECT_LT(Quaternion::Angle(hit.chest, after.chest), 0.1f);
        }
        return most;
    };
    // Runs long enough for the sway to die down, then checks over a few more frames that it is
    // gone.
    const auto rest = [&] {
        run(1.5f);
        const Vector2 left = run(0.1f);
        EXPECT_LT(left.x, 0.5f);
        EXPECT_LT(left.y, 0.5f);
    };
    rest();
    players.inputs["ann"].AimDelta = {0, 5};
    const Vector2 turned = run(1);
    EXPECT_GT(turned.x, 15);
    EXPECT_GT(turned.y, 5);
    players.inputs["ann"].AimDelta = {};
    rest();
    players.inputs["ann"].Vertical = 1;
    run(1);
    players.inputs["ann"].Vertical = 0;
    EXPECT_GT(run(0.4f).y, 5);
    // A shot comes out of the weapon that is seen.
    players.As("bob", [&] { players.Find("ann")->AimController()->Recoil(); });
    // A single frame, as the loop adds 0.016 s each time: the sway from braking has to be gone
    // right after the recoil.
    EXPECT_LT(run(0.01f).y, 1);
    rest();
}

TEST_F(BodiesOfOthers, MayGoWithinAFrame) {
    players.As("bob", [&] {
        // Takes ann away between two phases of a frame, so that whatever still works on her body
        // later in that frame has to cope. The callback comes round again, so it first checks that
        // she is still there.
        Loop::Add(FramePhase::RoomSend, [&] {
            if (const Ref<PlayerController> ann = players.Find("ann")) Object::Destroy(&ann->GetObject());
        });
    });
    players.Run(0.1f);
    EXPECT_EQ(players.complaints, "");
}

// Follows the tip of the head's up vector. The shot goes towards negative z, so the head has to
// tip that way, by 0.08 or more, which is about 5 degrees for an upright head, and come back
// within a second.
TEST_F(BodiesOfOthers, GiveWayWhereTheyAreHit) {
    const auto head = [&] {
        return Seen([](const PlayerController& ann) { return ann.BipedMap()->Head->Up(); });
    };
    const Vector3 before = head();
    players.As("bob", [&] {
        HitsMessage shot;
        shot.direction = {0, 0, -1};
        shot.weaponId = WeaponId::AKR;
        shot.hits.resize(1);
        shot.hits[0].Damage = 20;
        shot.hits[0].Point = players.Find("ann")->BipedMap()->Head->Position() + Vector3{0, 0.1f, 0.1f};
        players.Find("ann")->HitController()->StrictHit(shot, players.Find("bob")->HitController());
    });
    float furthest = 0;
    for (int i = 0; i < 30; ++i) {
        players.room.Frame();
        furthest = std::max(furthest, before.z - head().z);
    }
    EXPECT_GT(furthest, 0.08f);
    players.Run(1);
    EXPECT_NEAR(head().z, before.z, 0.03f);
}

}  // namespace
}  // namespace game
