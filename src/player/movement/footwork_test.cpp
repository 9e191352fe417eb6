#include <gtest/gtest.h>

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
        players.Run(0.5f);
    }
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
    for (int i = 0; i < 60 && speed() >= 0.4f; ++i) players.room.Frame();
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
                lifted[foot] += now.y > 0.1f;
                // What is on the ground doesn't slide.
                if (now.y < 0.09f && last.y < 0.09f)
                    EXPECT_LT(Vector2(now.x - last.x, now.z - last.z).Length(), 0.012f)
                        << turn << ", frame " << i;
            }
        }
        EXPECT_GT(lifted[0] + lifted[1], 5) << turn;
        EXPECT_GT(Vector3::Distance(before[0], before[1]), 0.2f) << turn;
    }
}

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
