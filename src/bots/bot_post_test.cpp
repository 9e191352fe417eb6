#include "bots/bot_post.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <list>

#include "bots/bot_self.h"
#include "bots/bot_skill.h"
#include "bots/test_box.h"
#include "engine/base/client.h"
#include "engine/maths/random.h"
#include "engine/objects/loop.h"
#include "match/match_sample.h"
#include "player/player_controller.h"

namespace game {

namespace {

constexpr float frame = 0.1f, radius = 8;

// Bots who guard a yard with crates, and nobody comes.
class BotPostTest : public testing::Test {
protected:
    struct Guard {
        BotSelf self;
        BotPost post;
        BotGoal goal;
    };

    BotPostTest() {
        Random::Seed(1);
        AddBox({0, -0.5f, 0}, {30, 1, 50});
        for (const int layer : {Layers::Default, Layers::Bullet}) {
            AddBox({-3, 1, 12}, {2, 2, 2}, layer);
            AddBox({4, 0.5f, 15}, {2, 1, 2}, layer);
        }
    }
    void Add(Vector3 place) {
        const Ref<PlayerController> player = Object::MakeWith<PlayerController>("Bot");
        player->Transform().SetPosition(place);
        Loop::Step(0.02f);
        if (!grid) grid.emplace(std::vector{enemies});
        Guard& added = guards.emplace_back(Guard{.self{*match, *player, *grid, skill}});
        for (Guard& other : guards) {
            if (&other == &added) continue;
            other.self.mates.push_back(player);
            added.self.mates.emplace_back(&other.self.player);
        }
    }
    void Step() {
        constexpr float speed = 4;
        Loop::Step(frame);
        for (Guard& guard : guards) {
            guard.goal = guard.post.Hold(guard.self, site, radius, enemies, false);
            const Vector3 place = guard.self.Place(), way = guard.goal.place - place;
            Object& body = guard.self.player.Transform();
            body.SetPosition(place + way.Normalized() * std::min(way.Length(), speed * frame));
            if (guard.goal.view) body.SetAngles({0, BotSelf::YawOf(*guard.goal.view - place), 0});
        }
    }

    Client client;
    const Client::Scope scope{client};
    const Vector3 site{0, 0, 15}, enemies{0, 0, -20};
    const BotSkill skill;
    const Ref<SampleMatch> match = Object::MakeWith<SampleMatch>("Match");
    std::optional<WalkGrid> grid;
    std::list<Guard> guards;
};

}  // namespace

TEST_F(BotPostTest, IsntHeldLikeAStatue) {
    Add(site);
    const Guard& guard = guards.front();
    Vector3 spot = site;
    float still = 0, longest = 0, watching = 0, low = 0;
    for (float time = 0; time < 300; time += frame) {
        Step();
        const Vector3 place = guard.self.Place();
        EXPECT_LT(BotSelf::FlatDistance(place, site), radius + 3);
        if (BotSelf::FlatDistance(place, spot) > 0.5f) {
            spot = place;
            still = 0;
        }
        longest = std::max(longest, still += frame);
        watching += guard.goal.view ? frame : 0;
        low += guard.goal.isLow ? frame : 0;
    }
    EXPECT_GT(longest, 3);
    EXPECT_LT(longest, 10);
    EXPECT_GT(watching, 200);
    EXPECT_GT(low, 5);
    EXPECT_LT(low, 150);
}

// They come together, from the same side.
TEST_F(BotPostTest, IsntSharedWithTeammates) {
    for (const float x : {-1, 0, 1}) Add({x, 0, -5});
    float together = 0;
    for (float time = 0; time < 300; time += frame) {
        Step();
        if (time < 10) continue;
        const bool isShared = std::ranges::any_of(guards, [](const Guard& guard) {
            return std::ranges::any_of(guard.self.mates, [&](const Ref<PlayerController>& mate) {
                return BotSelf::FlatDistance(mate->Transform().Position(), guard.self.Place()) < 3;
            });
        });
        together += isShared ? frame : 0;
    }
    // They may pass each other.
    EXPECT_LT(together, 10);
}

}  // namespace game
