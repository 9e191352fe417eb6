#include "bots/bot_post.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "bots/bot_self.h"
#include "bots/bot_skill.h"
#include "bots/test_box.h"
#include "engine/base/client.h"
#include "engine/maths/random.h"
#include "engine/objects/loop.h"
#include "match/match_sample.h"
#include "player/player_controller.h"

namespace game {

// Five minutes in a yard with crates, and nobody comes.
TEST(BotPost, IsntHeldLikeAStatue) {
    Client client;
    const Client::Scope scope(client);
    Random::Seed(1);
    AddBox({0, -0.5f, 0}, {30, 1, 50});
    for (const int layer : {Layers::Default, Layers::Bullet}) {
        AddBox({-3, 1, 12}, {2, 2, 2}, layer);
        AddBox({4, 0.5f, 15}, {2, 1, 2}, layer);
    }
    const Vector3 site{0, 0, 15}, enemies{0, 0, -20};
    const Ref<PlayerController> player = Object::MakeWith<PlayerController>("Bot");
    player->Transform().SetPosition(site);
    Loop::Step(0.02f);
    const WalkGrid grid({enemies});
    const BotSkill skill;
    const BotSelf self{*Object::MakeWith<SampleMatch>("Match"), *player, grid, skill};

    constexpr float frame = 0.1f, speed = 4, radius = 8;
    BotPost post;
    Vector3 spot = site;
    float still = 0, longest = 0, watching = 0, low = 0;
    for (float time = 0; time < 300; time += frame) {
        Loop::Step(frame);
        const BotGoal goal = post.Hold(self, site, radius, enemies, false);
        const Vector3 way = goal.place - self.Place();
        player->Transform().SetPosition(self.Place() +
                                        way.Normalized() * std::min(way.Length(), speed * frame));
        EXPECT_LT(BotSelf::FlatDistance(self.Place(), site), radius + 3);
        if (BotSelf::FlatDistance(self.Place(), spot) > 0.5f) {
            spot = self.Place();
            still = 0;
        }
        longest = std::max(longest, still += frame);
        watching += goal.view ? frame : 0;
        low += goal.isLow ? frame : 0;
    }
    EXPECT_GT(longest, 3);
    EXPECT_LT(longest, 10);
    EXPECT_GT(watching, 200);
    EXPECT_GT(low, 5);
    EXPECT_LT(low, 150);
}

}  // namespace game
