#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "bots/bot_goal.h"
#include "bots/bot_goals.h"
#include "bots/bot_hands.h"
#include "bots/bot_legs.h"
#include "bots/bot_self.h"
#include "bots/bot_senses.h"
#include "bots/bot_skill.h"
#include "bots/test_box.h"
#include "bots/walk_grid.h"
#include "match/match_sample.h"
#include "matchdata/player_properties.h"
#include "player/test_players.h"
#include "settings/controls_settings_manager.h"

namespace game {

namespace {

constexpr float frame = 0.05f;

// Is in its warmup for as long as the tests take.
class Warmup : public SampleMatch {
public:
    void Start() {
        CreateStateMachine();
        StartStateMachine();
    }
};

// One bot on a floor.
class BotBodyTest : public testing::Test {
protected:
    BotBodyTest() {
        players.Add("ann", Team::Ct, {});
        players.As("ann", [&] {
            match = Object::MakeWith<Warmup>("Match");
            match->Start();
            senses.Begin();
        });
    }
    // Each frame it does what `think` says, to which it gives the bot and the inputs.
    template <class F>
    void Play(float seconds, Vector3 start, F&& think) {
        players.As("ann", [&] {
            Loop::Step(frame);
            grid.emplace(std::vector{start});
        });
        for (float time = 0; time < seconds; time += frame) {
            players.As("ann", [&] {
                players.inputs["ann"] = {};
                think(BotSelf{*match, *players.Find("ann"), *grid, skill}, players.inputs["ann"]);
            });
            players.Run(frame);
        }
    }

    TestPlayers players;
    Ref<Warmup> match;
    std::optional<WalkGrid> grid;
    const BotSkill skill;
    BotSenses senses;
};

}  // namespace

// An enemy comes into sight, and beside the bot there is a wall.
TEST_F(BotBodyTest, FallsBackWhenBadlyHurt) {
    players.Add("bob", Team::Tr, {0, 0, 12});
    players.As("ann", [] {
        AddBox({5, 1.5f, 2}, {8, 3, 0.2f}, Layers::Bullet);
        PlayerProperties::SetHealth(RoomClient::Current().LocalPlayer(), 20);
    });
    BotGoals goals;
    BotLegs legs;
    bool isHidden = false;
    Play(3, {3, 0, 0}, [&](const BotSelf& self, PlayerInputs& inputs) {
        senses.Update(self);
        legs.Walk(self, goals.Choose(self, senses, inputs), senses, inputs);
        isHidden = !self.Sees(BotSelf::PointOf(*players.Find("bob"), 1.35f));
    });
    EXPECT_TRUE(isHidden);
}

// In a platform a metre high, down to the floor.
TEST_F(BotBodyTest, GetsOutOfAHoleAtOnce) {
    players.As("ann", [] {
        for (const float side : {-1, 1}) {
            AddBox({2.75f * side, 0.5f, 0}, {4, 1, 8});
            AddBox({0, 0.5f, 2.75f * side}, {1.5f, 1, 4});
        }
    });
    BotLegs legs;
    Play(1.5f, {3, 1, 0}, [&](const BotSelf& self, PlayerInputs& inputs) {
        legs.Walk(self, {.place = {4, 1, 0}}, senses, inputs);
    });
    players.As("ann", [&] { EXPECT_GT(players.Find("ann")->Transform().Position().y, 0.9f); });
}

// What it watches lies behind the wall of a house.
TEST_F(BotBodyTest, DoesntStareAtAWall) {
    players.As("ann", [] { AddBox({0, 1.5f, 4}, {6, 3, 0.2f}, Layers::Bullet); });
    BotHands hands;
    float staring = 0;
    Play(10, {}, [&](const BotSelf& self, PlayerInputs& inputs) {
        hands.Use(self, senses, Vector3{0, 0, 8}, inputs);
        inputs.AimDelta *= ControlsSettingsManager::Instance()->Settings()->Sensitivity;
        if (!self.Sees(self.Eyes() + BotSelf::Towards(self.Yaw()) * 5)) staring += frame;
    });
    EXPECT_LT(staring, 4);
}

// Nothing happens where it watches.
TEST_F(BotBodyTest, LooksAsideNowAndThen) {
    BotHands hands;
    float staring = 0, longest = 0;
    Play(40, {}, [&](const BotSelf& self, PlayerInputs& inputs) {
        const Vector3 view{0, 0, 20};
        hands.Use(self, senses, view, inputs);
        inputs.AimDelta *= ControlsSettingsManager::Instance()->Settings()->Sensitivity;
        staring = std::abs(self.TurnTo(view)) < 20 ? staring + frame : 0;
        longest = std::max(longest, staring);
        EXPECT_LT(std::abs(self.TurnTo(view)), skill.fieldOfView + 5);
    });
    EXPECT_LT(longest, 12);
}

}  // namespace game
