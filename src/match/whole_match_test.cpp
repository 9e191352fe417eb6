#include <gtest/gtest.h>

#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/remote/inventory_remote_service.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "backend/services/stats/orvex_player_stats_service.h"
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
        const int kills = ResultOf(match, shooter, shooter).kills;
        const int deaths = ResultOf(match, victim, victim).deaths;
        ASSERT_TRUE(match.Until([&] { return match.IsAlive(shooter) && match.IsAlive(victim); }));
        match.Run(1500);
        ASSERT_TRUE(match.Shoot(shooter, victim));
        ASSERT_TRUE(match.Until([&] {
            return ResultOf(match, shooter, shooter).kills == kills + 1 &&
                   ResultOf(match, victim, victim).deaths == deaths + 1;
        }));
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

// The back end can't be reached meanwhile: what was counted waits for it.
TEST(WholeMatch, IsCountedForGood) {
    TestMatch match(GameModeNames::DeathMatch, {{"_warmupDuration", 60}, {"_untouchableDuration", 0.1}});
    FakeBackEnd backEnd;
    backEnd.Answer(&InventoryRemoteService::GetPlayerInventory, [] {
        schema::inventory::PlayerInventory owned;
        for (const int currency : {101, 102}) owned.add_currencies()->set_currencyid(currency);
        return owned;
    });
    backEnd.Answer(&InventoryRemoteService::GetInventoryItemDefinitions,
                   [] { return std::vector<schema::inventory::InventoryItemDefinition>(); });
    backEnd.Answer(&InventoryRemoteService::GetInventoryItemPropertyDefinitions,
                   [] { return std::vector<schema::inventory::InventoryItemPropertyDefinitions>(); });
    match.prepare["ann"] = [&backEnd] {
        OrvexPlayerApi::Init("game", "1.0", Platform::Android);
        OrvexPlayerApi& api = OrvexPlayerApi::Instance();
        api.Port = 1;
        api.AddService<OrvexPlayerService>(backEnd)->Player = std::make_shared<OrvexPlayer>();
        const Ref<OrvexInventoryService> inventory = api.AddService<OrvexInventoryService>(backEnd);
        inventory->Load();
        inventory->PostLoad();
        api.AddService<OrvexPlayerStatsService>(backEnd);
        std::vector<OrvexPlayerStat> stats;
        for (const char* name :
             {"kills", "hits", "damage", "headshots", "shots", "assists", "deaths", "games_played"})
            stats.push_back({.Name = std::string("deathmatch_") + name});
        for (const char* name : {"kills", "hits", "damage", "headshots", "shots"})
            stats.push_back({.Name = std::string("gun_deathmatch_akr_") + name});
        OrvexPlayerStatsService::Instance()->Stats->SetStats(stats);
    };
    const auto stat = [&](const std::string& name) {
        return match.As("ann", [&] { return OrvexPlayerStatsService::Instance()->GetIntStat(name); });
    };
    match.Enter("ann");
    match.Enter("bob");
    match.ChangeTeam("ann", Team::Ct);
    match.ChangeTeam("bob", Team::Tr);
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann") && match.IsAlive("bob"); }));
    match.Run(1000);
    ASSERT_TRUE(match.Shoot("ann", "bob"));
    ASSERT_TRUE(match.Until([&] { return stat("deathmatch_kills") == 1; }));
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("bob"); }));
    match.Run(1000);
    ASSERT_TRUE(match.Shoot("bob", "ann"));
    ASSERT_TRUE(match.Until([&] { return stat("deathmatch_deaths") == 1; }));
    EXPECT_EQ(stat("gun_deathmatch_akr_kills"), 1);
    EXPECT_EQ(stat("deathmatch_hits"), 1);
    EXPECT_GT(stat("deathmatch_damage"), 100);
    EXPECT_EQ(stat("gun_deathmatch_akr_damage"), stat("deathmatch_damage"));
    EXPECT_EQ(stat("deathmatch_headshots"), 0);
    EXPECT_EQ(stat("deathmatch_games_played"), 0);
    match.As("ann", [] { GameManager::Instance()->ExitGame(); });
    ASSERT_TRUE(match.Until([&] { return match.exits.contains("ann"); }));
    EXPECT_EQ(stat("deathmatch_games_played"), 1);
    EXPECT_TRUE(match.As("ann", [] { return OrvexPlayerStatsService::Instance()->HasChanges(); }));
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
