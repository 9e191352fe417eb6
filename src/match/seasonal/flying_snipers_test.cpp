#include <gtest/gtest.h>

#include "hud/player_controls.h"
#include "match/test_match.h"
#include "matchdata/player_properties_extensions.h"
#include "player/movement/movement_controller.h"
#include "player/weaponry_controller.h"
#include "weapons/weapon_parameters.h"

namespace game {
namespace {

TEST(FlyingSnipers, KillsFromTheAirCountMore) {
    TestMatch match(GameModeNames::SniperDuel, {{"_warmupDuration", 1},
                                                {"_startingDuration", 1},
                                                {"_deathMatchDuration", 30},
                                                {"_winnersDuration", 1},
                                                {"_levelUpDuration", 1},
                                                {"_respawnTime", 1},
                                                {"_untouchableDuration", 0.1}});
    const std::vector<std::string> all{"ann", "bob", "cat", "dan"};
    for (const std::string& name : all) match.Enter(name);
    for (int i = 0; i < 4; ++i) match.ChangeTeam(all[i], i % 2 == 0 ? Team::Ct : Team::Tr);
    const auto areAlive = [&] {
        return std::ranges::all_of(all, [&](const auto& name) { return match.IsAlive(name); });
    };
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing) && areAlive(); }));
    match.Run(1000);
    match.As("ann", [] {
        const GameController& game = *GameController::Instance();
        EXPECT_EQ(game.PlayerController()->WeaponryController()->CurrentWeapon()->WeaponParameters()->Id(),
                  WeaponId::M40);
        EXPECT_EQ(game.GetPlayerWeapons().size(), 2);
        EXPECT_FALSE(game.CanBuyWeapons());
    });
    const auto kill = [&](const char* victim) {
        ASSERT_TRUE(match.Shoot("ann", victim, WeaponId::M40));
        ASSERT_TRUE(match.Until([&] { return !match.IsAlive(victim); }));
    };
    const auto scoreOf = [&](const char* name) {
        return match.As(name, [&] { return PlayerPropertiesExtensions::GetScore(match.Find(name)); });
    };
    kill("bob");
    EXPECT_EQ(scoreOf("ann"), 2);

    // With some help; the armour holds back the rest.
    ASSERT_TRUE(match.Shoot("cat", "dan", WeaponId::M40, 150));
    match.Run(300);
    match.As("ann", [] {
        GameController::Instance()->PlayerControls()->InputFilter = [](PlayerInputs& inputs) {
            // Away from whoever stands too close to jump.
            inputs.Vertical = 1;
            inputs.Jump = true;
        };
    });
    ASSERT_TRUE(match.Until([&] {
        return match.As("ann", [] {
            const Ref<PlayerController>& player = GameController::Instance()->PlayerController();
            return player->MovementController()->CurrentStateEnum() == MovementStateId::Jump;
        });
    }));
    kill("dan");
    EXPECT_EQ(scoreOf("ann"), 5);
    EXPECT_TRUE(match.Until([&] { return scoreOf("cat") == 1; }));
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::LevelUp); }));
}

}  // namespace
}  // namespace game
