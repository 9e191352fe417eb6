#include "bots/bomb_plan.h"

#include <gtest/gtest.h>

#include <set>
#include <string>
#include <tuple>

namespace game {

// In a match of 13 rounds attacks are of several kinds, and both sites are always held.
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

// Who knows the last attack doesn't know where the next one goes, nor of which kind it is.
TEST(BombPlan, DoesNotFollowFromTheLastOne) {
    constexpr int rooms = 50, rounds = 13, all = rooms * (rounds - 1);
    int sameSite = 0, sameKind = 0;
    for (int room = 0; room < rooms; ++room) {
        for (int round = 1; round < rounds; ++round) {
            const std::string name = "Defuse_" + std::to_string(room);
            const BombPlan last = BombPlan::OfRound(name, round), next = BombPlan::OfRound(name, round + 1);
            sameSite += last.Target(2) == next.Target(2);
            sameKind += last.kind == next.kind;
        }
    }
    EXPECT_NEAR(double(sameSite) / all, 1 / 2.0, 0.1);
    EXPECT_NEAR(double(sameKind) / all, 1 / 3.0, 0.1);
}

}  // namespace game
