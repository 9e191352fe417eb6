#include "bots/bomb_plan.h"

#include <gtest/gtest.h>

#include <set>
#include <tuple>

namespace game {

// In a match of 13 rounds nobody learns where the next attack goes, and both sites are always held.
TEST(BombPlan, DiffersFromRoundToRound) {
    for (const char* room : {"Defuse_1", "Defuse_2", "RankedGame_7"}) {
        std::set<std::tuple<BombPlan::Kind, int>> attacks;
        for (int round = 1; round <= 13; ++round) {
            const BombPlan plan = BombPlan::OfRound(room, round);
            attacks.emplace(plan.kind, plan.Target(2));
            EXPECT_NE(plan.Target(2), plan.Decoy(2));
            EXPECT_NE(plan.Post(0, 2), plan.Post(1, 2));
            EXPECT_EQ(plan.number, BombPlan::OfRound(room, round).number);
        }
        EXPECT_GE(attacks.size(), 4u) << room;
    }
}

}  // namespace game
