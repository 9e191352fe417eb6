#include <gtest/gtest.h>

#include <algorithm>

#include "match/test_match.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"

namespace game {
namespace {

const LinkWeather badLine{.latency = 60, .jitter = 50, .loss = 0.05f};

// Health is no part of what the room keeps: each client works it out from the hits that it has heard.
TEST(Latecomer, KnowsTheWoundedAndTheDead) {
    TestMatch match(
        GameModeNames::Defuse,
        {{"_warmupTime", 1}, {"_startingTime", 1}, {"_roundStartingTime", 2}, {"_roundRunningTime", 90}},
        badLine);
    const auto players = {"ann", "bob", "cat", "dan"};
    for (const char* name : players) match.Enter(name);
    match.ChangeTeam("ann", Team::Ct);
    match.ChangeTeam("cat", Team::Ct);
    match.ChangeTeam("bob", Team::Tr);
    match.ChangeTeam("dan", Team::Tr);
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::RoundRunning); }));
    match.Run(500);
    ASSERT_TRUE(match.Shoot("ann", "bob", WeaponId::AKR, 160));
    // A teammate's hit takes nothing.
    ASSERT_TRUE(match.Shoot("cat", "ann", WeaponId::AKR, 50));
    ASSERT_TRUE(match.Shoot("ann", "dan"));
    match.Run(1000);

    const auto health = [&](const char* observer, const char* player) {
        return match.As(observer,
                        [&] { return std::max(PlayerProperties::GetHealth(match.Find(player)), 0); });
    };
    EXPECT_GT(health("bob", "bob"), 0);
    EXPECT_LT(health("bob", "bob"), 100);
    EXPECT_EQ(health("ann", "ann"), 100);
    EXPECT_EQ(health("dan", "dan"), 0);
    match.Enter("eve");
    match.LoseLine("cat");
    match.Run(2500);
    for (const char* observer : {"eve", "cat"}) {
        for (const char* name : players)
            EXPECT_EQ(health(observer, name), health(name, name)) << observer << " of " << name;
    }
}

// Bob was wounded by somebody who has left when eve came.
TEST(Latecomer, IsTheOneWhoKillsTheWounded) {
    TestMatch match(GameModeNames::DeathMatch,
                    {{"_warmupDuration", 1},
                     {"_startingDuration", 1},
                     {"_deathMatchDuration", 200},
                     {"_untouchableDuration", 0.5}},
                    badLine);
    for (const char* name : {"ann", "bob"}) match.Enter(name);
    match.ChangeTeam("ann", Team::Ct);
    match.ChangeTeam("bob", Team::Tr);
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
    match.Run(2000);
    ASSERT_TRUE(match.Shoot("ann", "bob", WeaponId::AKR, 160));
    match.Run(500);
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

// Eve has taken Bob for dead before she has seen where he is.
TEST(Latecomer, SeesOnceWhoLivesAfterAll) {
    TestMatch match(GameModeNames::DeathMatch,
                    {{"_warmupDuration", 1}, {"_startingDuration", 1}, {"_deathMatchDuration", 200}});
    for (const char* name : {"ann", "bob"}) match.Enter(name);
    match.ChangeTeam("ann", Team::Ct);
    match.ChangeTeam("bob", Team::Tr);
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing) && match.IsAlive("bob"); }));
    match.Run(2000);
    const auto body = [] { return PlayerManager::Instance()->Controller(); };
    match.As("bob", [&] { body()->PhotonView()->SetMode(RoomView::Mode::Off); });
    std::string complaints;
    match.prepare["eve"] = [&] {
        Log::SetListener([&](LogLevel level, std::string_view, std::string_view text) {
            if (level >= LogLevel::Warning) complaints.append(text) += '\n';
        });
    };
    match.Enter("eve");
    const auto isSeen = [&] {
        return match.As(
            "eve", [&] { return PlayerManager::Instance()->IsControllerExists(match.Find("bob").Number()); });
    };
    EXPECT_FALSE(isSeen());
    match.As("eve", [&] { PlayerProperties::SetHealth(match.Find("bob"), 0); });
    match.As("bob", [&] { body()->HitController()->TellHealth(); });
    match.Run(300);
    match.As("bob", [&] { body()->PhotonView()->SetMode(RoomView::Mode::Unreliable); });
    EXPECT_TRUE(match.Until(isSeen));
    match.Run(300);
    EXPECT_EQ(match.As("eve", [&] { return PlayerProperties::GetHealth(match.Find("bob")); }), 100);
    EXPECT_EQ(complaints, "");
}

}  // namespace
}  // namespace game
