#include <gtest/gtest.h>

#include "core/texts/localized_texts.h"
#include "match/test_match.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"

namespace game {
namespace {

const LinkWeather badLine{.latency = 60, .jitter = 50, .loss = 0.05f};

// What somebody knows of a player and of the score.
struct Result {
    int kills, deaths, score, ct, tr;
    bool operator==(const Result&) const = default;
};
std::ostream& operator<<(std::ostream& out, const Result& result) {
    return out << result.kills << " kills, " << result.deaths << " deaths, score " << result.score << ", "
               << result.ct << ":" << result.tr;
}

Result ResultOf(TestMatch& match, const std::string& observer, const std::string& player) {
    return match.As(observer, [&] {
        using Get = PlayerPropertiesExtensions;
        const RoomPlayer found = match.Find(player);
        const Room& room = *RoomClient::Current().CurrentRoom();
        return Result{Get::GetKills(found), Get::GetDeaths(found), Get::GetScore(found),
                      RoomPropertiesExtensions::GetTeamScore(room, Team::Ct),
                      RoomPropertiesExtensions::GetTeamScore(room, Team::Tr)};
    });
}

TEST(WholeMatch, IsPlayedToItsEndWhileItsMasterLeavesAndSomebodyComesBack) {
    TestMatch match(GameModeNames::DeathMatch,
                    {{"_warmupDuration", 6},
                     {"_startingDuration", 2},
                     {"_deathMatchDuration", 50},
                     {"_winnersDuration", 2},
                     {"_respawnTime", 1},
                     {"_untouchableDuration", 1}},
                    badLine);
    const std::vector<std::string> all{"ann", "bob", "cat", "dan"};
    for (const std::string& name : all) match.Enter(name);
    for (int i = 0; i < 4; ++i) match.ChangeTeam(all[i], i % 2 == 0 ? Team::Ct : Team::Tr);
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Warmup); }));
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann") && match.IsAlive("bob"); }));

    // What is done in the warmup is forgotten.
    match.Run(1500);
    EXPECT_TRUE(match.Shoot("ann", "bob"));
    ASSERT_TRUE(match.Until([&] { return ResultOf(match, "cat", "ann").kills == 1; }));
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
    match.Run(2000);
    EXPECT_EQ(ResultOf(match, "cat", "ann"), (Result{0, 0, 0, 0, 0}));

    const auto kill = [&](const std::string& shooter, const std::string& victim) {
        const int before = ResultOf(match, shooter, shooter).kills;
        ASSERT_TRUE(match.Until([&] { return match.IsAlive(shooter) && match.IsAlive(victim); }));
        match.Run(1500);
        ASSERT_TRUE(match.Shoot(shooter, victim));
        ASSERT_TRUE(match.Until([&] { return ResultOf(match, shooter, shooter).kills == before + 1; }));
    };
    kill("bob", "cat");
    kill("cat", "bob");
    kill("cat", "dan");

    // The master is gone for good.
    const std::string master = match.MasterName();
    EXPECT_EQ(master, "ann");
    match.As("ann", [] { GameManager::Instance()->ExitGame(); });
    ASSERT_TRUE(match.Until([&] { return match.exits.contains("ann"); }));
    EXPECT_FALSE(match.exits["ann"].isFinished);
    EXPECT_EQ(match.exits["ann"].error, "");
    ASSERT_TRUE(match.Until([&] { return match.MasterName() != ""; }));
    kill("dan", "cat");

    // Another one loses the line for some seconds.
    match.network.Cut("dan");
    ASSERT_TRUE(
        match.Until([&] { return !match.As("dan", [] { return RoomClient::Current().IsInRoom(); }); }));
    match.network.Restore("dan");
    // They begin a new life for it.
    ASSERT_TRUE(match.Until([&] {
        return match.As("dan", [] { return RoomClient::Current().IsInRoom(); }) && match.IsAlive("dan");
    }));

    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Winners); }));
    for (const char* observer : {"bob", "cat", "dan"}) {
        EXPECT_EQ(ResultOf(match, observer, "bob"), (Result{1, 1, 1, 2, 2})) << observer;
        EXPECT_EQ(ResultOf(match, observer, "cat"), (Result{2, 2, 2, 2, 2})) << observer;
        EXPECT_EQ(ResultOf(match, observer, "dan"), (Result{1, 2, 1, 2, 2})) << observer;
    }
    ASSERT_TRUE(match.Until([&] { return match.exits.size() == 4; }));
    for (const char* name : {"bob", "cat", "dan"}) {
        EXPECT_TRUE(match.exits[name].isFinished) << name;
        EXPECT_EQ(match.exits[name].error, "") << name;
    }
}

TEST(WholeMatch, CanBeLeftAtAnyTime) {
    TestMatch match(GameModeNames::DeathMatch, {}, badLine);
    const auto leave = [&](const char* name) {
        match.As(name, [] {
            GameManager::Instance()->ExitGame("enough");
            // Once is enough.
            GameManager::Instance()->GameFinished();
        });
        ASSERT_TRUE(match.Until([&] { return match.exits.contains(name); })) << name;
        EXPECT_EQ(match.exits[name].error, "enough");
        EXPECT_FALSE(match.exits[name].isFinished);
        match.Run(500);
        match.As(name, [] {
            EXPECT_EQ(RoomClient::Current().PeerState(), RoomPeerState::Disconnected);
            EXPECT_EQ(RoomClient::Current().LocalPlayer().Properties().Size(), 0);
        });
    };
    // The first frames of the way in, with messages waiting.
    match.Begin("ann");
    match.Until([&] { return match.As("ann", [] { return GameManager::InGame(); }); });
    leave("ann");
    match.Enter("bob");
    leave("bob");
    // While the lost room is looked for.
    match.Enter("cat");
    match.network.Cut("cat");
    ASSERT_TRUE(
        match.Until([&] { return !match.As("cat", [] { return RoomClient::Current().IsInRoom(); }); }));
    match.Run(3000);
    leave("cat");
}

TEST(WholeMatch, EndsWithATextWhenTheRoomIsLostOrCantBePlayed) {
    TestMatch match(GameModeNames::DeathMatch, {});
    match.Enter("ann");
    match.network.Cut("ann");
    ASSERT_TRUE(match.Until([&] { return match.exits.contains("ann"); }));
    EXPECT_EQ(match.exits["ann"].error,
              match.As("ann", [] { return LocalizedTexts::GameExitMessages::ReconnectFailed(); }));

    // A level that this client doesn't have.
    match.Begin("bob");
    match.As("bob", [] { RoomClient::Current().CurrentRoom()->SetProperties({{"C1", "Nowhere"}}); });
    ASSERT_TRUE(match.Until([&] { return match.exits.contains("bob"); }));
    EXPECT_NE(match.exits["bob"].error, "");
    match.As("bob", [] { EXPECT_EQ(RoomClient::Current().PeerState(), RoomPeerState::Disconnected); });
}

}  // namespace
}  // namespace game
