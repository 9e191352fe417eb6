#include "bots/bot_match.h"

#include <gtest/gtest.h>

namespace game {

// "--sample bot-match" plays as many more as one wants.
class BotMatchTest : public testing::TestWithParam<BotMatchSettings> {};

TEST_P(BotMatchTest, IsPlayedToItsEndWithoutFaults) {
    BotMatch match(GetParam());
    match.Run();
    EXPECT_EQ(match.Faults(), "");
    EXPECT_GT(match.Kills(), 0) << match.Figures().ToRow("");
}

INSTANTIATE_TEST_SUITE_P(
    Short, BotMatchTest,
    testing::Values(BotMatchSettings{.mode = GameModeNames::DeathMatch,
                                     .level = "Sandstone",
                                     .players = 4,
                                     .changes = {{"_warmupDuration", 3}, {"_deathMatchDuration", 40}},
                                     .weather = {.latency = 60, .jitter = 50, .loss = 0.03f}},
                    BotMatchSettings{
                        .mode = GameModeNames::Defuse,
                        .level = "Harbour",
                        .players = 4,
                        .changes = {{"_warmupTime", 3}, {"_roundsCount", 1}, {"_roundRunningTime", 60}}}),
    [](const auto& test) { return test.param.mode; });

}  // namespace game
