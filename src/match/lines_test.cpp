#include <gtest/gtest.h>

#include "engine/assets/assets.h"
#include "engine/assets/local_store.h"
#include "engine/maths/vector.h"
#include "engine/widgets/input.h"
#include "hud/boards/statistics_view.h"
#include "hud/pause/pause_hud.h"
#include "match/test_match.h"
#include "match/weapon_buy_hud.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "player/grenades/grenade_manager.h"
#include "player/weapons/weaponry_controller.h"

namespace game {
namespace {

TEST(Lines, AKeyOpensNothingBelowThePauseMenu) {
    TestMatch match{GameModeNames::DeathMatch, {{"_warmupDuration", 60}, {"_weaponBuyDuration", 50}}};
    match.Enter("ann");
    match.ChangeTeam("ann", Team::Ct);
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann"); }));
    match.Run(1000);
    const auto isShopOpen = [&] {
        return match.As("ann", [] { return WeaponBuyHud::Instance()->IsOpen(); });
    };
    const auto press = [&](Key key) {
        match.As("ann", [&] { Input::FeedKey(key, true); });
        match.Run(150);
        match.As("ann", [&] { Input::FeedKey(key, false); });
        match.Run(150);
    };
    press(Key::B);
    EXPECT_TRUE(isShopOpen()) << "the key works";
    match.As("ann", [&] { WeaponBuyHud::Instance()->Close(); });
    match.Run(300);
    match.As("ann", [&] { PauseHud::Instance()->Open(); });
    match.Run(300);
    press(Key::B);
    EXPECT_FALSE(isShopOpen()) << "below the pause menu";
}

TEST(Lines, ANewcomerKnowsTheWoundedAndTheDead) {
    TestMatch match{
        GameModeNames::Defuse,
        {{"_warmupTime", 1}, {"_startingTime", 1}, {"_roundStartingTime", 2}, {"_roundRunningTime", 90}},
        {.latency = 60, .jitter = 50, .loss = 0.05f}};
    for (const char* name : {"ann", "bob", "cat", "dan"}) match.Enter(name);
    match.ChangeTeam("ann", Team::Ct);
    match.ChangeTeam("cat", Team::Ct);
    match.ChangeTeam("bob", Team::Tr);
    match.ChangeTeam("dan", Team::Tr);
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::RoundRunning); }));
    match.Run(500);
    ASSERT_TRUE(match.Shoot("ann", "bob", WeaponId::AKR, 160));
    match.Run(1000);
    std::printf("bob after 60: %d\n",
                match.As("bob", [&] { return PlayerProperties::GetHealth(match.Find("bob")); }));
    // A teammate's doesn't count.
    ASSERT_TRUE(match.Shoot("cat", "ann", WeaponId::AKR, 50));
    ASSERT_TRUE(match.Shoot("ann", "dan"));
    match.Run(500);
    const auto health = [&](const char* observer, const char* player) {
        return match.As(observer, [&] { return PlayerProperties::GetHealth(match.Find(player)); });
    };
    match.Enter("eve");
    match.Run(1500);
    for (const char* name : {"ann", "bob", "cat", "dan"}) {
        EXPECT_EQ(std::max(health("eve", name), 0), std::max(health(name, name), 0)) << name;
    }
    EXPECT_LT(health("eve", "dan"), 1);
    EXPECT_LT(health("eve", "bob"), 100);
    match.LoseLine("cat");
    match.Run(2500);
    for (const char* name : {"ann", "bob", "cat", "dan"}) {
        EXPECT_EQ(std::max(health("cat", name), 0), std::max(health(name, name), 0)) << name;
        std::printf("%s %d\n", name, health("cat", name));
    }
}

TEST(Lines, TheLessonWaitsForWhoPlays) {
    TestMatch match{GameModeNames::DeathMatch, {{"_warmupDuration", 60}}};
    match.Enter("ann");
    match.Run(1000);
    const auto isTaught = [&] { return match.As("ann", [] { return LocalStore::GetInt("tutorial"); }); };
    EXPECT_EQ(isTaught(), 0);
    match.ChangeTeam("ann", Team::Ct);
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann"); }));
    match.Run(300);
    EXPECT_EQ(isTaught(), 1);
}

TEST(Lines, AMatchGoesOnWhenMemoryIsLow) {
    TestMatch match{GameModeNames::Defuse,
                    {{"_warmupTime", 1},
                     {"_startingTime", 1},
                     {"_roundStartingTime", 3},
                     {"_roundRunningTime", 20},
                     {"_roundEndingTime", 2},
                     {"_roundsCount", 3},
                     {"_startMoney", 16000},
                     {"_whoKillViewTime", 1}}};
    for (const char* name : {"ann", "bob"}) match.Enter(name);
    match.ChangeTeam("ann", Team::Ct);
    match.ChangeTeam("bob", Team::Tr);
    const auto unload = [&] {
        for (const char* name : {"ann", "bob"}) match.As(name, [] { Assets::UnloadUnused(); });
    };
    for (int round = 0; round < 2; ++round) {
        ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::RoundStarting); }));
        match.Run(700);
        unload();
        match.As("ann", [] {
            GameController& game = *GameController::Instance();
            for (const WeaponId id :
                 {WeaponId::M4, WeaponId::GrenadeFlash, WeaponId::GrenadeSmoke, WeaponId::GrenadeHE})
                game.BuyWeapon(game.GetWeaponParameters(id));
        });
        ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::RoundRunning); }));
        unload();
        match.As("ann", [] {
            const Vector3 at = GameController::Instance()->PlayerController()->Transform().Position();
            for (const WeaponId id : {WeaponId::GrenadeFlash, WeaponId::GrenadeSmoke, WeaponId::GrenadeHE})
                GrenadeManager::Instance()->ThrowGrenade(id, at + Vector3::Up + Vector3{3, 0, 0}, {}, 0,
                                                         ThrowType::Near, InventoryItemId::None);
        });
        match.Run(4000);
        unload();
        match.Shoot("ann", "bob");
        match.Run(2000);
        unload();
    }
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::LevelUp); }));
    unload();
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::NextLevelVote); }));
    unload();
    ASSERT_TRUE(match.Until(
        [&] { return match.AllIn(GameStateId::WaitingForPlayers) || match.AllIn(GameStateId::Warmup); }));
}

TEST(Lines, ANewcomersFirstKillCounts) {
    TestMatch match{GameModeNames::DeathMatch,
                    {{"_warmupDuration", 1},
                     {"_startingDuration", 1},
                     {"_deathMatchDuration", 200},
                     {"_untouchableDuration", 0.5}},
                    {.latency = 60, .jitter = 50, .loss = 0.05f}};
    for (const char* name : {"ann", "bob"}) match.Enter(name);
    match.ChangeTeam("ann", Team::Ct);
    match.ChangeTeam("bob", Team::Tr);
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
    match.Run(2000);
    ASSERT_TRUE(match.Shoot("ann", "bob", WeaponId::AKR, 160));
    match.Run(500);
    // The one who hit him leaves.
    match.Enter("eve");
    match.As("ann", [] { GameManager::Instance()->ExitGame(); });
    match.Run(1000);
    match.ChangeTeam("eve", Team::Ct);
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("eve"); }));
    match.Run(1000);
    ASSERT_TRUE(match.Shoot("eve", "bob", WeaponId::AKR, 60));
    match.Run(700);
    for (const char* observer : {"eve", "bob"}) {
        match.As(observer, [&] {
            EXPECT_EQ(PlayerPropertiesExtensions::GetKills(match.Find("eve")), 1) << observer;
            EXPECT_EQ(PlayerPropertiesExtensions::GetDeaths(match.Find("bob")), 1) << observer;
        });
    }
}

}  // namespace
}  // namespace game
