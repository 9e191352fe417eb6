#include "bots/walk_grid.h"

#include <gtest/gtest.h>

#include "bots/test_box.h"
#include "engine/base/client.h"
#include "engine/objects/loop.h"

namespace game {

// A floor of 8 by 8 metres; a wall across it with a door at one end; a block to jump down from behind it; a hole
// beside the floor.
TEST(WalkGrid, KnowsWhereAPlayerCanGo) {
    Client client;
    const Client::Scope scope(client);
    AddBox({0, -0.5f, 0}, {8, 1, 8});
    AddBox({-1, 1, 0}, {6, 2, 0.4f});
    AddBox({0, 0.75f, 3}, {2, 1.5f, 1.5f});
    AddBox({6, -2, 0}, {4, 1, 4});
    Loop::Step(0.02f);
    const WalkGrid grid({{-3, 0, -2}, {0, 1.5f, 3}});
    const int before = grid.Nearest({-3, 0, -2}), behind = grid.Nearest({-3, 0, 2}),
              top = grid.Nearest({0, 1.5f, 3});
    ASSERT_TRUE(before >= 0 && behind >= 0 && top >= 0);
    EXPECT_EQ(grid.Nearest({0, 0, 20}), -1);
    // Nobody gets out of the hole.
    EXPECT_EQ(grid.Nearest({6, -1.5f, 0}), -1);
    EXPECT_FALSE(grid.IsStraight(before, behind));
    EXPECT_TRUE(grid.IsStraight(before, grid.Nearest({2, 0, -2})));
    // Through the door.
    const std::vector<int> way = grid.FindWay(before, behind);
    ASSERT_FALSE(way.empty());
    float farthest = -10;
    for (const int node : way) farthest = std::max(farthest, grid.Nodes()[node].place.x);
    EXPECT_GT(farthest, 2);
    // Down, and not up again.
    EXPECT_FALSE(grid.FindWay(top, behind).empty());
    EXPECT_TRUE(grid.FindWay(behind, top).empty());
}

}  // namespace game
