/*
 * Runs a deathmatch through nine states with eleven clients and removes the current master in each
 * of them. The role therefore has to pass on nine times without the match stopping, and the two
 * clients left at the end must agree on room and session.
 */
#include <gtest/gtest.h>

#include <set>

#include "match/test_match.h"
#include "matchdata/room_properties_extensions.h"

namespace game {
namespace {

// The master closes the window in every state, one after the other. The match is played to its end all the
// same, and whoever is left meets in the next one.
TEST(ClosedWindow, OfTheMasterLeavesTheMatchToTheOthers) {
    // Has to follow the order in which the match goes through its states: the loop below waits for
    // them in turn and would miss one that had already passed.
    const std::vector<uint8_t> states{
        GameStateId::Warmup,  GameStateId::GameStarting,  GameStateId::Playing,
        GameStateId::Winners, GameStateId::GameFinished,  GameStateId::LevelUp,
        GameStateId::Reward,  GameStateId::NextLevelVote, GameStateId::WaitForNextGame};
    TestMatch match(GameModeNames::DeathMatch, {{"_maxPlayers", 12},
                                                {"_warmupDuration", 3},
                                                {"_startingDuration", 2},
                                                {"_deathMatchDuration", 4},
                                                {"_winnersDuration", 2},
                                                {"_statisticsDuration", 2},
                                                {"_levelUpDuration", 2},
                                                {"_rewardDuration", 2},
                                                {"_nextLevelVotingDuration", 2},
                                                {"_waitForNextGameTime", 2}});
    std::vector<std::string> players;
    // One player is lost per state, so nine states and two more players leave exactly two.
    for (size_t i = 0; i < states.size() + 2; ++i) {
        players.push_back("player" + std::to_string(i));
        match.Enter(players.back());
    }
    for (size_t i = 0; i < players.size(); ++i) match.ChangeTeam(players[i], i % 2 ? Team::Ct : Team::Tr);
    for (const uint8_t state : states) {
        ASSERT_TRUE(match.Until([&] { return match.AllIn(state); })) << "nobody comes to " << int(state);
        // The master is looked up anew each time, since the previous one has just gone.
        match.CloseWindow(match.MasterName());
    }
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::WaitingForPlayers); }));
    ASSERT_EQ(match.names.size(), 2u);
    // Equal names fall together in the set, so a size of 1 means that both players are in the same
    // room.
    std::set<std::string> rooms;
    for (const auto& [name, guest] : match.names) {
        match.As(name, [&] {
            const Room& room = *RoomClient::Current().CurrentRoom();
            rooms.insert(room.Name());
            EXPECT_EQ(room.PlayerCount(), 2);
            EXPECT_EQ(RoomPropertiesExtensions::GetSessionId(room), 1);
        });
    }
    EXPECT_EQ(rooms.size(), 1u);
}

}  // namespace
}  // namespace game
