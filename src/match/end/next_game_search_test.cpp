#include <gtest/gtest.h>

#include "match/test_match.h"
#include "matchdata/next_level_vote_keys.h"
#include "matchdata/room_properties_extensions.h"

namespace game {
namespace {

// A match of one second, and all that follows: so many in a row, or none.
struct ShortMatch : TestMatch {
    explicit ShortMatch(int matches)
        : TestMatch(GameModeNames::DeathMatch, {{"_warmupDuration", 1},
                                                {"_startingDuration", 1},
                                                {"_deathMatchDuration", 1},
                                                {"_winnersDuration", 1},
                                                {"_statisticsDuration", 1},
                                                {"_levelUpDuration", 1},
                                                {"_rewardDuration", 1},
                                                {"_nextLevelVotingDuration", 1},
                                                {"_waitForNextGameTime", 5},
                                                {"_maxSessionId", matches}}) {}

    void PlayToTheEnd() {
        ChangeTeam("ann", Team::Ct);
        ChangeTeam("bob", Team::Tr);
        ASSERT_TRUE(Until([&] { return AllIn(GameStateId::WaitForNextGame); }));
    }
    std::string RoomOf(const std::string& player) {
        return As(player, [] { return RoomClient::Current().CurrentRoom()->Name(); });
    }
};

TEST(NextGameSearch, KeepsPeopleTogether) {
    ShortMatch match(2);
    for (const char* name : {"ann", "bob", "eve"}) match.Enter(name);
    const std::string first = match.RoomOf("ann");
    match.PlayToTheEnd();
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::WaitingForPlayers); }));
    EXPECT_NE(match.RoomOf("ann"), first);
    EXPECT_EQ(match.RoomOf("bob"), match.RoomOf("ann"));
    EXPECT_EQ(match.RoomOf("eve"), match.RoomOf("ann"));
    // Whoever comes first keeps places for the others.
    EXPECT_EQ(match.As("ann", [] { return RoomClient::Current().CurrentRoom()->ExpectedUsers().size(); }),
              2u);
}

TEST(NextGameSearch, LeadsWhoComesLateToTheOthers) {
    ShortMatch match(2);
    for (const char* name : {"ann", "bob"}) match.Enter(name);
    match.PlayToTheEnd();
    const auto nextRoom = [] {
        return RoomPropertiesExtensions::GetNextRoomId(*RoomClient::Current().CurrentRoom());
    };
    const std::string next = match.As("ann", nextRoom);
    match.room = match.RoomOf("ann");
    match.Begin("dan");
    // They go on while dan's level still loads.
    for (const char* name : {"ann", "bob"}) match.CloseWindow(name);
    ASSERT_TRUE(match.Until([&] { return match.StateOf("dan") == GameStateId::WaitForNextGame; }));
    EXPECT_EQ(match.As("dan", nextRoom), next);
}

TEST(NextGameSearch, BringsPeopleTogetherAgainAfterTheLastMatchInARow) {
    ShortMatch match(0);
    for (const char* name : {"ann", "bob", "eve"}) match.Enter(name);
    match.PlayToTheEnd();
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::WaitingForPlayers); }));
    EXPECT_EQ(match.RoomOf("bob"), match.RoomOf("ann"));
    EXPECT_EQ(match.RoomOf("eve"), match.RoomOf("ann"));
}

TEST(NextGameSearch, FindsCompanyForWhoHasOnlyTheComputer) {
    ShortMatch match(0);
    match.Enter("ann");
    match.areBots = true;
    match.Enter("bob");
    match.PlayToTheEnd();
    match.areBots = false;
    match.level =
        match.As("ann", [] { return NextLevelVoteKeys::GetNextLevel(*RoomClient::Current().CurrentRoom()); });
    match.Enter("dan");
    EXPECT_NE(match.RoomOf("dan"), match.RoomOf("ann"));
    ASSERT_TRUE(match.Until([&] { return match.StateOf("ann") == GameStateId::WaitingForPlayers; }));
    EXPECT_EQ(match.RoomOf("dan"), match.RoomOf("ann"));
}

}  // namespace
}  // namespace game
