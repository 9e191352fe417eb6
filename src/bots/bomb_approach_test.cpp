#include "bots/bomb_approach.h"

#include <gtest/gtest.h>

#include "bots/bot_self.h"
#include "bots/test_box.h"
#include "bots/walk_grid.h"
#include "engine/base/client.h"
#include "engine/objects/loop.h"

namespace game {

// A wall stands between the attackers and the site, with a way around it at both ends; the left one is
// shorter.
TEST(BombApproach, ComesFromTwoSidesOutOfSight) {
    Client client;
    const Client::Scope scope(client);
    AddBox({0, -0.5f, 0}, {32, 1, 44});
    // What stops feet and what stops looks are two things.
    for (const int layer : {Layers::Default, Layers::Bullet}) AddBox({1, 1.5f, 4}, {22, 3, 0.4f}, layer);
    Loop::Step(0.02f);
    const Vector3 start{-4, 0, -20}, site{0, 0, 14};
    const WalkGrid grid({start});
    for (const uint32_t number : {1u, 77u, 4242u}) {
        const BombApproach approach = BombApproach::Find(grid, start, site, number);
        for (const Vector3 place : {approach.near, approach.wide}) {
            EXPECT_FALSE(BotSelf::IsFree(site, place)) << number;
            EXPECT_GT(BotSelf::FlatDistance(site, place), 15) << number;
        }
        const auto middleOfWay = [&](Vector3 place) {
            const auto way = grid.FindWay(grid.Nearest(place), grid.Nearest(site));
            return way.empty() ? Vector3() : grid.Nodes()[size_t(way[way.size() / 2])].place;
        };
        EXPECT_LT(middleOfWay(approach.near).x, 0) << number;
        EXPECT_GT(middleOfWay(approach.wide).x, 0) << number;
    }
}

}  // namespace game
