#include <gtest/gtest.h>

#include "hud/final/next_level_view.h"
#include "match/test_match.h"
#include "matchdata/next_level_vote_rpc_helper.h"

namespace game {
namespace {

TEST(NextLevelVote, ShowsTheVotesThatCount) {
    TestMatch match(GameModeNames::DeathMatch, {{"_warmupDuration", 1},
                                                {"_startingDuration", 1},
                                                {"_deathMatchDuration", 1},
                                                {"_winnersDuration", 1},
                                                {"_statisticsDuration", 1},
                                                {"_levelUpDuration", 1},
                                                {"_rewardDuration", 1},
                                                {"_nextLevelVotingDuration", 30}});
    for (const char* name : {"ann", "bob", "eve"}) match.Enter(name);
    match.ChangeTeam("ann", Team::Ct);
    match.ChangeTeam("bob", Team::Tr);
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::NextLevelVote); }));
    const auto votesSeenByAnn = [&] {
        return match.As("ann", [] {
            int count = 0;
            for (const Ref<NextLevelVoteView>& vote : Scenes::FindComponents<NextLevelVoteView>())
                count += vote->GetObject().FindDeep("Check")->IsActive();
            return count;
        });
    };
    for (const char* name : {"bob", "eve"})
        match.As(name, [] { NextLevelVoteRpcHelper::Instance()->VoteNextLevel("Harbour"); });
    EXPECT_TRUE(match.Until([&] { return votesSeenByAnn() == 2; }));
    // Who leaves takes their vote along.
    match.As("eve", [] { GameManager::Instance()->ExitGame(); });
    ASSERT_TRUE(match.Until([&] { return match.exits.contains("eve"); }));
    match.Run(2000);
    EXPECT_EQ(votesSeenByAnn(), 1);
}

}  // namespace
}  // namespace game
