#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <array>

#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/remote/inventory_remote_service.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "backend/services/stats/orvex_player_stats_service.h"
#include "core/texts/localized_texts.h"
#include "engine/assets/assets.h"
#include "engine/base/guarded.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/sound/heard_sounds.h"
#include "engine/widgets/button.h"
#include "engine/widgets/text.h"
#include "hud/final/reward_item_view.h"
#include "hud/final/reward_view.h"
#include "match/end/final_hud.h"
#include "match/end/match_earnings.h"
#include "match/test_match.h"
#include "matchdata/chat_manager.h"
#include "matchdata/game_state_id.h"
#include "matchdata/next_level_vote_rpc_helper.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "modes/level_definition.h"
#include "player/grenades/grenade_manager.h"
#include "profile/profile_manager.h"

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

std::string RoomOf(TestMatch& match, const std::string& player) {
    return match.As(player, [] { return RoomClient::Current().CurrentRoom()->Name(); });
}

// The client has an account with nothing in it.
void SignIn(FakeBackEnd& backEnd) {
    backEnd.Answer(&InventoryRemoteService::GetPlayerInventory, [] {
        schema::inventory::PlayerInventory owned;
        for (const int currency : {101, 102}) owned.add_currencies()->set_currencyid(currency);
        return owned;
    });
    backEnd.Answer(&InventoryRemoteService::GetInventoryItemDefinitions,
                   [] { return std::vector<schema::inventory::InventoryItemDefinition>(); });
    backEnd.Answer(&InventoryRemoteService::GetInventoryItemPropertyDefinitions,
                   [] { return std::vector<schema::inventory::InventoryItemPropertyDefinitions>(); });
    // There is no back end behind it that could be reached.
    Logger::SetStream(std::make_shared<LogLines>());
    OrvexPlayerApi::Init("game", "1.0", Platform::Android);
    OrvexPlayerApi& api = OrvexPlayerApi::Instance();
    api.Port = 1;
    api.AddService<OrvexPlayerService>(backEnd)->Player = std::make_shared<OrvexPlayer>();
    const Ref<OrvexInventoryService> inventory = api.AddService<OrvexInventoryService>(backEnd);
    inventory->Load();
    inventory->PostLoad();
    api.AddService<OrvexPlayerStatsService>(backEnd);
    std::vector<OrvexPlayerStat> stats{{.Name = "level_id"}, {.Name = "level_xp"}};
    for (const char* name :
         {"kills", "hits", "damage", "headshots", "shots", "assists", "deaths", "games_played"})
        stats.push_back({.Name = std::string("deathmatch_") + name});
    for (const char* name : {"kills", "hits", "damage", "headshots", "shots"})
        stats.push_back({.Name = std::string("gun_deathmatch_akr_") + name});
    OrvexPlayerStatsService::Instance()->Stats->SetStats(stats);
}

// The recipes by which a player has asked for rewards. The client's worker writes them.
using Claims = Guarded<std::vector<std::string>>;

// Whoever asks for a reward gets so many coins.
void GiveCoins(FakeBackEnd& backEnd, int coins, Claims& claimed) {
    backEnd.Answer(
        &InventoryRemoteService::ExchangeInventoryItems,
        [coins, &claimed](const std::string& recipe, const std::vector<schema::currency::CurrencyAmount>&,
                          const std::vector<int32_t>&) {
            std::vector<std::string> recipes = claimed;
            recipes.push_back(recipe);
            claimed = recipes;
            schema::inventory::ExchangeResult result;
            result.add_currencies()->set_currencyid(101);
            result.mutable_currencies(0)->set_value(float(coins));
            return result;
        });
}

// What a player was given after the match, by their names, as somebody sees it.
std::map<std::string, std::string> RewardsSeenBy(TestMatch& match, const std::string& observer) {
    return match.As(observer, [&] {
        std::map<std::string, std::string> rewards;
        for (const Ref<RewardItemView>& row :
             FinalHud::Instance()->GetObject().FindAllInChildren<RewardItemView>()) {
            std::string player, reward;
            for (const Ref<Text>& part : row->GetObject().FindAllInChildren<Text>()) {
                if (match.names.contains(part->GetText())) player = part->GetText();
                if (part->GetText().starts_with("Coins")) reward = part->GetText();
            }
            rewards[player] += reward;
        }
        return rewards;
    });
}

TEST(WholeMatch, IsPlayedToItsEndWhileItsMasterLeavesAndSomebodyComesBack) {
    std::map<std::string, FakeBackEnd> backEnds;
    std::map<std::string, Claims> claimed;
    TestMatch match(GameModeNames::DeathMatch,
                    {{"_warmupDuration", 6},
                     {"_startingDuration", 2},
                     {"_deathMatchDuration", 55},
                     {"_winnersDuration", 2},
                     {"_levelUpDuration", 1},
                     {"_levelUpXpMultiplier", 5000},
                     // The back end is looked for meanwhile.
                     {"_rewardDuration", 52},
                     {"_nextLevelVotingDuration", 3},
                     {"_waitForNextGameTime", 1},
                     {"_respawnTime", 1},
                     {"_untouchableDuration", 1}},
                    badLine);
    const std::vector<std::string> all{"ann", "bob", "cat", "dan", "eve", "fay"};
    for (int i = 0; i < int(all.size()); ++i) {
        const std::string& name = all[i];
        match.prepare[name] = [&, name, i] {
            SignIn(backEnds[name]);
            GiveCoins(backEnds[name], 10 + i, claimed[name]);
        };
        match.Enter(name);
    }
    for (int i = 0; i < int(all.size()); ++i) match.ChangeTeam(all[i], i % 2 == 0 ? Team::Ct : Team::Tr);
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
        ASSERT_TRUE(match.Until([&] { return match.Shoot(shooter, victim); }));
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
    match.Run(1000);
    match.As("bob", [&] { EXPECT_FALSE(match.Find("ann")) << "her place is free"; });
    ASSERT_TRUE(match.Until([&] { return match.MasterName() != ""; }));
    kill("dan", "cat");
    kill("eve", "fay");
    ASSERT_TRUE(match.Until([&] { return ResultOf(match, "bob", "eve").kills == 1; }));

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
    const std::vector<std::string> rest(all.begin() + 1, all.end());
    for (const std::string& observer : rest) {
        EXPECT_EQ(ResultOf(match, observer, "bob"), (Result{1, 1, 1, 3, 2})) << observer;
        EXPECT_EQ(ResultOf(match, observer, "cat"), (Result{2, 2, 2, 3, 2})) << observer;
        EXPECT_EQ(ResultOf(match, observer, "dan"), (Result{1, 2, 1, 3, 2})) << observer;
        EXPECT_EQ(ResultOf(match, observer, "eve"), (Result{1, 0, 1, 3, 2})) << observer;
        EXPECT_EQ(ResultOf(match, observer, "fay"), (Result{0, 1, 0, 3, 2})) << observer;
    }

    std::map<std::string, std::unique_ptr<HeardSounds>> ears;
    for (const char* name : {"bob", "cat"})
        match.As(name, [&] { ears[name] = std::make_unique<HeardSounds>(); });
    // Each point was worth a level.
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Reward); }));
    // Only those who have won hear the horns.
    for (const auto& [name, music] : {std::pair("bob", "Mode; "), std::pair("cat", "Mode controller=1; ")}) {
        match.As(name, [&] {
            EXPECT_THAT(ears[name]->Playing(), testing::HasSubstr(music)) << name;
            ears[name] = nullptr;
        });
    }
    const std::map<std::string, std::string> rewards{
        {"bob", "Coins +11"}, {"cat", "Coins +12"}, {"dan", "Coins +13"}, {"eve", "Coins +14"}};
    for (const std::string& observer : rest) {
        match.Until([&] { return RewardsSeenBy(match, observer).size() == rewards.size(); });
        EXPECT_EQ(RewardsSeenBy(match, observer), rewards) << observer;
        EXPECT_EQ(claimed[observer].Get().size(), rewards.count(observer)) << observer;
    }

    // They choose where they go on together.
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::NextLevelVote); }));
    const std::string room = RoomOf(match, "bob");
    for (const std::string& name : rest) {
        match.As(name, [&] {
            NextLevelVoteRpcHelper::Instance()->VoteNextLevel(name == "cat" ? "Glacier" : "Harbour");
        });
    }
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::WaitingForPlayers); }));
    EXPECT_NE(RoomOf(match, "bob"), room);
    for (const std::string& name : rest) {
        EXPECT_EQ(RoomOf(match, name), RoomOf(match, "bob")) << name;
        match.As(name, [] {
            EXPECT_EQ(GameController::GetLevelName(), "Harbour");
            EXPECT_EQ(RoomPropertiesExtensions::GetSessionId(*RoomClient::Current().CurrentRoom()), 1);
        });
    }
    EXPECT_EQ(match.exits.size(), 1);
}

// The master counts for the teams, and hears nothing for the last seconds.
TEST(WholeMatch, CountsKillsThatTheMasterHearsOfLate) {
    TestMatch match(GameModeNames::DeathMatch, {{"_warmupDuration", 1},
                                                {"_startingDuration", 1},
                                                {"_deathMatchDuration", 14},
                                                {"_winnersDuration", 5},
                                                {"_untouchableDuration", 0.1}});
    for (const char* name : {"ann", "bob", "cat"}) match.Enter(name);
    match.ChangeTeam("ann", Team::Ct);
    match.ChangeTeam("bob", Team::Tr);
    match.ChangeTeam("cat", Team::Ct);
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
    EXPECT_EQ(match.MasterName(), "ann");
    match.Run(9000);
    match.network.Cut("ann");
    ASSERT_TRUE(match.IsAlive("bob") && match.Shoot("bob", "cat"));
    match.Run(300);
    // A shot counts in full, also what was beyond the victim's health.
    match.As("cat", [&] {
        EXPECT_GT(PlayerPropertiesExtensions::GetDamageFrom(match.Find("cat"), match.Find("bob")), 100);
    });
    match.Run(6700);
    EXPECT_EQ(ResultOf(match, "cat", "bob"), (Result{1, 0, 1, 0, 0}));
    match.network.Restore("ann");
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Winners); }));
    for (const char* observer : {"ann", "bob", "cat"}) {
        EXPECT_EQ(ResultOf(match, observer, "bob"), (Result{1, 0, 1, 0, 1})) << observer;
        match.As(observer, [] {
            const Room& room = *RoomClient::Current().CurrentRoom();
            EXPECT_EQ(RoomPropertiesExtensions::GetFinalWinTeam(room).Team, Team::Tr);
        });
    }
}

TEST(WholeMatch, ShowsNamesAsTheyAreTyped) {
    TestMatch match(GameModeNames::DeathMatch, {{"_warmupDuration", 1},
                                                {"_startingDuration", 1},
                                                {"_deathMatchDuration", 10},
                                                {"_winnersDuration", 2},
                                                {"_statisticsDuration", 2},
                                                {"_levelUpDuration", 1},
                                                {"_untouchableDuration", 0.1}});
    const std::string large = "<size=150>bob";
    for (const std::string& name : {std::string("ann"), large}) match.Enter(name);
    match.ChangeTeam("ann", Team::Ct);
    match.ChangeTeam(large, Team::Tr);
    int shown = 0;
    const auto look = [&] {
        match.As("ann", [&] {
            for (const Ref<Text>& text : Scenes::FindComponents<Text>()) {
                if (text->GetText().find(large) == std::string::npos) continue;
                ++shown;
                EXPECT_LT(text->MeasuredSize().y, 150) << text->GetObject().Describe();
            }
        });
    };
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
    match.Run(1500);
    ASSERT_TRUE(match.Shoot(large, "ann"));
    for (const uint8_t state : {GameStateId::Playing, GameStateId::Winners, GameStateId::GameFinished}) {
        ASSERT_TRUE(match.Until([&] { return match.AllIn(state); }));
        match.Run(1000);
        look();
    }
    EXPECT_GT(shown, 5);
}

// The back end can't be reached meanwhile: what was counted waits for it.
TEST(WholeMatch, IsCountedForGood) {
    // Its client may still ask something when the match ends.
    FakeBackEnd backEnd;
    TestMatch match(GameModeNames::DeathMatch, {{"_warmupDuration", 60}, {"_untouchableDuration", 0.1}});
    match.prepare["ann"] = [&backEnd] { SignIn(backEnd); };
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

// Somebody misses the state in which the experience is given, and comes back to the next one.
TEST(WholeMatch, GivesEverybodyWhatTheyHaveEarnedOnce) {
    // Its client may still ask something when the match ends.
    Claims claimed;
    FakeBackEnd backEnd;
    TestMatch match(GameModeNames::DeathMatch, {{"_warmupDuration", 1},
                                                {"_startingDuration", 1},
                                                {"_deathMatchDuration", 8},
                                                {"_winnersDuration", 1},
                                                {"_levelUpDuration", 2},
                                                {"_rewardDuration", 80},
                                                {"_levelUpXpMultiplier", 5000},
                                                {"_untouchableDuration", 0.1}});
    GiveCoins(backEnd, 7, claimed);
    match.prepare["ann"] = [&backEnd] { SignIn(backEnd); };
    // The first one is the master, who would go through the last states alone.
    match.Enter("bob");
    match.Enter("ann");
    match.ChangeTeam("ann", Team::Ct);
    match.ChangeTeam("bob", Team::Tr);
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann") && match.IsAlive("bob"); }));
    match.Run(500);
    ASSERT_TRUE(match.Shoot("ann", "bob"));
    ASSERT_TRUE(match.Until([&] { return ResultOf(match, "bob", "ann").score == 1; }));
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::GameFinished); }));
    // He lies dead at the end, for all that she knows.
    match.As("ann", [&] { PlayerProperties::SetHealth(match.Find("bob"), 0); });
    match.network.Cut("ann");
    ASSERT_TRUE(match.Until([&] { return match.StateOf("bob") == GameStateId::Reward; }));
    // Until the room is lost: otherwise she would hear of all states in their order.
    match.Run(16000);
    match.network.Restore("ann");
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Reward); }));
    ASSERT_TRUE(match.Until([&] { return match.As("ann", &ChatManager::IsInitialized); }));
    // As each of the states that follow does.
    match.As("ann", [] {
        const Ref<MatchEarnings> earnings = MatchEarnings::Of(*GameController::Instance());
        earnings->AddExperience();
        earnings->ClaimRewards();
    });
    match.As("bob", [] { ChatManager::Instance()->SendToAll("good game"); });
    EXPECT_TRUE(match.Until(
        [&] { return match.As("ann", [] { return !ChatManager::Instance()->AllMessages().empty(); }); }));

    // The back end is looked for meanwhile. He looks at the scoreboard when the reward comes.
    const auto press = [&](const char* button) {
        match.As("bob",
                 [&] { FinalHud::Instance()->GetObject().FindDeep(button)->Find<Button>()->Clicked(); });
    };
    press("StatisticsTab");
    EXPECT_TRUE(match.Until([&] { return !claimed.Get().empty(); }));
    match.Run(2000);
    EXPECT_TRUE(RewardsSeenBy(match, "bob").empty());
    press("ResultTab");
    match.Until([&] { return !RewardsSeenBy(match, "bob").empty(); });
    EXPECT_EQ(RewardsSeenBy(match, "bob"), (std::map<std::string, std::string>{{"ann", "Coins +7"}}));
    EXPECT_EQ(claimed.Get(), std::vector<std::string>{"RECIPE_DROP_ON_LVL"});
    // Only the back end knows what an item is called, and he has none.
    match.As("bob", [&] {
        const CapturedLog log;
        RewardView& rewards = *FinalHud::Instance()->GetView<RewardView>();
        rewards.AddReward({.ItemDefinitionId = 301}, match.Find("ann"));
        for (int frame = 0; frame < 60; ++frame) Loop::Step(0.05f);
        EXPECT_EQ(rewards.GetObject().FindAllInChildren<RewardItemView>().size(), 2);
        EXPECT_EQ(log.Count("error"), 0) << log.Text();
    });
    match.As("ann", [] {
        // 3000 of 5000 were for the first level.
        EXPECT_EQ(ProfileManager::Instance()->GetLevelId(), 1);
        EXPECT_EQ(ProfileManager::Instance()->GetLevelXp(), 2000);
    });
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

// The last steps of the way in depend on others.
TEST(WholeMatch, TellsWhatItWaitsFor) {
    TestMatch match(GameModeNames::DeathMatch, {});
    Guest& host = match.AddPlayer("host");
    // They have a room, and never load the match.
    ASSERT_TRUE(match.Succeeds(host.Do([](RoomClient&) {
        return PhotonMatchmaker::Create("test",
                                        CreateGameOptions(GameModeUtils::Load(GameModeNames::DeathMatch)));
    })));
    match.Begin("ann");
    const auto isTold = [&](const std::string& what) {
        return match.Until([&] {
            return match.As("ann", [&] {
                const Ref<Object> status = Object::FindByName("Status");
                return status && status->Find<Text>()->GetText().ends_with(what);
            });
        });
    };
    EXPECT_TRUE(isTold(" (game state)"));
    host.Do([](RoomClient& client) {
        client.CurrentRoom()->SetProperties({{"C2", uint8_t(GameStateId::Warmup)}});
    });
    EXPECT_TRUE(isTold(" (network objects)"));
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
    match.As("bob", [] {
        Log::SetListener([](auto&&...) {});
        RoomClient::Current().CurrentRoom()->SetProperties({{"C1", "Nowhere"}});
    });
    ASSERT_TRUE(match.Until([&] { return match.exits.contains("bob"); }));
    EXPECT_NE(match.exits["bob"].error, "");
    match.As("bob", [] { EXPECT_EQ(RoomClient::Current().PeerState(), RoomPeerState::Disconnected); });
}

TEST(WholeMatch, GoesOnInAnotherLevelWhenTheRoomSaysSo) {
    TestMatch match(GameModeNames::DeathMatch, {{"_warmupDuration", 60}}, badLine);
    for (const char* name : {"ann", "bob"}) match.Enter(name);
    match.ChangeTeam("ann", Team::Ct);
    match.ChangeTeam("bob", Team::Tr);
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann") && match.IsAlive("bob"); }));
    const std::string next = match.As("ann", [] {
        const std::string level = GameController::GetLevelName() == "Harbour" ? "Glacier" : "Harbour";
        RoomClient::Current().CurrentRoom()->SetProperties({{"C1", level}, {"C2", GameStateId::None}});
        return level;
    });
    const auto isThere = [&](const char* name) {
        return match.As(name, [&] {
            const Ref<GameController>& controller = GameController::Instance();
            return controller && controller->GetCurrentState() && controller->Level()->Name() == next;
        });
    };
    ASSERT_TRUE(match.Until([&] { return isThere("ann") && isThere("bob"); }));
    match.ChangeTeam("ann", Team::Tr);
    match.ChangeTeam("bob", Team::Ct);
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann") && match.IsAlive("bob"); }));
    match.Run(4000);
    ASSERT_TRUE(match.Shoot("bob", "ann"));
    ASSERT_TRUE(match.Until([&] { return ResultOf(match, "ann", "bob").kills == 1; }));
    EXPECT_TRUE(match.exits.empty());
}

// A phone may take back at any moment what nothing holds: all that a match still needs is held.
TEST(WholeMatch, GoesOnWhenMemoryIsLow) {
    TestMatch match(GameModeNames::Defuse, {{"_warmupTime", 1},
                                            {"_startingTime", 1},
                                            {"_roundStartingTime", 3},
                                            {"_roundRunningTime", 20},
                                            {"_roundEndingTime", 2},
                                            {"_roundsCount", 3},
                                            {"_startMoney", 16000},
                                            {"_whoKillViewTime", 1}});
    for (const char* name : {"ann", "bob"}) match.Enter(name);
    match.ChangeTeam("ann", Team::Ct);
    match.ChangeTeam("bob", Team::Tr);
    const auto comesTo = [&](uint8_t state) {
        if (!match.Until([&] { return match.AllIn(state); })) return false;
        for (const char* name : {"ann", "bob"}) match.As(name, &Assets::UnloadUnused);
        return true;
    };
    constexpr std::array grenades{WeaponId::GrenadeFlash, WeaponId::GrenadeSmoke, WeaponId::GrenadeHE};
    for (int round = 0; round < 2; ++round) {
        ASSERT_TRUE(comesTo(GameStateId::RoundStarting));
        match.Run(700);
        match.As("ann", [&] {
            GameController& game = *GameController::Instance();
            game.BuyWeapon(game.GetWeaponParameters(WeaponId::M4));
            for (const WeaponId id : grenades) game.BuyWeapon(game.GetWeaponParameters(id));
        });
        ASSERT_TRUE(comesTo(GameStateId::RoundRunning));
        match.As("ann", [&] {
            const Vector3 at = GameController::Instance()->PlayerController()->Transform().Position();
            for (const WeaponId id : grenades)
                GrenadeManager::Instance()->ThrowGrenade(id, at + Vector3::Up + Vector3{3, 0, 0}, {}, 0,
                                                         ThrowType::Near, InventoryItemId::None);
        });
        match.Run(4000);
        ASSERT_TRUE(comesTo(GameStateId::RoundRunning));
        ASSERT_TRUE(match.Shoot("ann", "bob"));
    }
    ASSERT_TRUE(comesTo(GameStateId::LevelUp));
    ASSERT_TRUE(comesTo(GameStateId::NextLevelVote));
    ASSERT_TRUE(match.Until(
        [&] { return match.AllIn(GameStateId::WaitingForPlayers) || match.AllIn(GameStateId::Warmup); }));
}

}  // namespace
}  // namespace game
