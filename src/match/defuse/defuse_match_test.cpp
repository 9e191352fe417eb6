#include <gtest/gtest.h>

#include <algorithm>

#include "engine/widgets/canvas.h"
#include "engine/widgets/text.h"
#include "hud/boards/team_game_stats_view.h"
#include "hud/game_hud.h"
#include "hud/match_state_view.h"
#include "hud/player_controls.h"
#include "match/defuse/defuse_controller.h"
#include "match/team_select_hud.h"
#include "match/test_match.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "player/bomb/bomb_manager.h"
#include "player/bomb/bomb_site.h"
#include "player/player_inputs.h"
#include "player/weaponry_controller.h"
#include "weapons/weapon_parameters.h"

namespace game {
namespace {

const LinkWeather badLine{.latency = 60, .jitter = 50, .loss = 0.05f};

// How a round ends.
enum class Round { CtKills, TrKills, Time, Defusal, Explosion };

// How it stands after a round.
struct Standing {
    int annMoney, bobMoney, ctScore, trScore;
    std::string mvp;
    MvpReason reason;
    bool operator==(const Standing&) const = default;
};
std::ostream& operator<<(std::ostream& out, const Standing& s) {
    return out << "ann $" << s.annMoney << ", bob $" << s.bobMoney << ", " << s.ctScore << ":" << s.trScore
               << ", " << s.mvp << " for " << int(s.reason);
}

// Ann is Ct, Bob is Tr.
class DefuseMatch : public testing::Test {
protected:
    // Seconds before each round, and of its run.
    explicit DefuseMatch(double freezeTime = 2, double runningTime = 14, double roundsCount = 9)
        : freezeTime(freezeTime), runningTime(runningTime), roundsCount(roundsCount) {}

    void Begin() {
        for (const char* name : {"ann", "bob"}) match.Enter(name);
        match.ChangeTeam("ann", Team::Ct);
        match.ChangeTeam("bob", Team::Tr);
    }
    bool Reaches(uint8_t state) {
        return match.Until([&] { return match.AllIn(state); });
    }
    // From the next frame on, whatever keyboard and locks say.
    void Hold(const std::string& name, const PlayerInputs& inputs) {
        match.As(name, [&] {
            GameController::Instance()->PlayerControls()->InputFilter = [inputs](PlayerInputs& wanted) {
                wanted = inputs;
            };
        });
    }
    // In the middle of the first site.
    void GoToSite(const std::string& name, Vector3 offset) {
        match.As(name, [&] {
            const Box& site = BombManager::Instance()->BombSites()[0]->Bounds();
            const Vector3 place = site.centre + offset;
            GameController::Instance()->PlayerController()->Transform().SetPosition(
                {place.x, site.Minimum().y + 0.6f, place.z});
        });
    }
    void Plant() {
        GoToSite("bob", {});
        GoToSite("ann", {0.9f, 0, 0.4f});
        PlayerInputs inputs;
        inputs.Fire = true;
        Hold("bob", inputs);
        ASSERT_TRUE(Reaches(GameStateId::BombPlanted));
        Hold("bob", {});
    }
    void Play(Round round) {
        ASSERT_TRUE(Reaches(GameStateId::RoundRunning));
        ASSERT_TRUE(match.IsAlive("ann") && match.IsAlive("bob"));
        match.Run(500);
        switch (round) {
            case Round::CtKills:
                ASSERT_TRUE(match.Shoot("ann", "bob"));
                break;
            case Round::TrKills:
                ASSERT_TRUE(match.Shoot("bob", "ann"));
                break;
            case Round::Time:
                break;
            case Round::Defusal: {
                Plant();
                PlayerInputs inputs;
                inputs.Action = true;
                Hold("ann", inputs);
                break;
            }
            case Round::Explosion:
                Plant();
                match.Run(35'000);
                break;
        }
        ASSERT_TRUE(Reaches(GameStateId::RoundEnding));
        Hold("ann", {});
        match.Run(1000);
    }
    Standing StandingFor(const std::string& observer) {
        return match.As(observer, [&] {
            const Room& room = *RoomClient::Current().CurrentRoom();
            RoundWinInfo win;
            if (room.Properties().Has("WinTeam")) win = RoomPropertiesExtensions::GetWinTeam(room);
            return Standing{PlayerPropertiesExtensions::GetMoney(match.Find("ann")),
                            PlayerPropertiesExtensions::GetMoney(match.Find("bob")),
                            RoomPropertiesExtensions::GetTeamScore(room, Team::Ct),
                            RoomPropertiesExtensions::GetTeamScore(room, Team::Tr),
                            win.MvpPlayer ? win.MvpPlayer.Nickname() : "",
                            win.MvpCode};
        });
    }
    int Buy(const std::string& name, WeaponId id) {
        return match.As(name, [&] {
            GameController& controller = *GameController::Instance();
            EXPECT_TRUE(controller.CanBuyWeapons());
            const Ref<WeaponParameters>& weapon = controller.GetWeaponParameters(id);
            controller.BuyWeapon(weapon);
            return weapon->Cost();
        });
    }
    bool Has(const std::string& name, WeaponId id) {
        return match.As(name, [&] {
            return GameController::Instance()->PlayerController()->WeaponryController()->HasWeapon(id);
        });
    }

    const double freezeTime;
    const double runningTime;
    const double roundsCount;
    TestMatch match{GameModeNames::Defuse,
                    {{"_warmupTime", 2},
                     {"_startingTime", 1},
                     {"_roundStartingTime", freezeTime},
                     {"_roundRunningTime", runningTime},
                     {"_roundEndingTime", 2},
                     {"_whoKillViewTime", 1},
                     {"_roundsCount", roundsCount},
                     {"_startMoney", 1000},
                     {"_maxMoney", 16000},
                     {"_winTeamReward", 3000},
                     {"_lossReward", 1500},
                     {"_consecutiveLossReward", 450},
                     {"_maxLossReward", 2500},
                     {"_bombPlantReward", 400},
                     {"_bombDefusedReward", 500}},
                    badLine};
};

// A kill with a rifle earns 300.
TEST_F(DefuseMatch, IsPaidToTheLastCoin) {
    Begin();
    ASSERT_TRUE(Reaches(GameStateId::Warmup));
    match.Run(500);
    EXPECT_EQ(
        match.As("ann",
                 [] { return PlayerPropertiesExtensions::GetMoney(RoomClient::Current().LocalPlayer()); }),
        16000);
    const int rifle = 3000;
    const struct {
        Round round;
        // Ann buys it first.
        bool buysRifle;
        Standing after;
    } rounds[] = {
        {Round::CtKills, false, {4300, 2500, 1, 0, "ann", MvpReason::MostEliminations}},
        {Round::CtKills, false, {7600, 4450, 2, 0, "ann", MvpReason::MostEliminations}},
        {Round::Time, true, {7600, 6850, 3, 0, "ann", MvpReason::MostEliminations}},
        // The fourth loss in a row earns no more than the most.
        {Round::CtKills, false, {10900, 9350, 4, 0, "ann", MvpReason::MostEliminations}},
        {Round::Explosion, false, {12400, 12750, 4, 1, "bob", MvpReason::PlantingBomb}},
        {Round::TrKills, false, {14350, 16000, 4, 2, "bob", MvpReason::MostEliminations}},
        {Round::Defusal, false, {16000, 16000, 5, 2, "ann", MvpReason::DefusingBomb}},
    };
    int number = 0;
    for (const auto& row : rounds) {
        SCOPED_TRACE("round " + std::to_string(++number));
        ASSERT_TRUE(Reaches(GameStateId::RoundStarting));
        match.Run(500);
        if (row.buysRifle) EXPECT_EQ(Buy("ann", WeaponId::M4), rifle);
        Play(row.round);
        if (HasFatalFailure()) return;
        EXPECT_EQ(StandingFor("ann"), row.after);
        EXPECT_EQ(StandingFor("bob"), row.after);
    }
    // It goes on with what every match has.
    ASSERT_TRUE(Reaches(GameStateId::LevelUp));
    EXPECT_FALSE(match.IsAlive("ann") || match.IsAlive("bob"));
}

// The teams win in turn.
TEST_F(DefuseMatch, AnnouncesTheRoundsThatDecide) {
    Begin();
    const std::map<int, std::string> banners{{1, "The match has started"}, {9, "Final round"}};
    for (int round = 1; round <= 9; ++round) {
        SCOPED_TRACE("round " + std::to_string(round));
        ASSERT_TRUE(match.Until([&] { return match.StateOf("ann") == GameStateId::RoundStarting; }));
        // At once, not what the last round had left.
        EXPECT_LE(
            match.As("ann",
                     [] {
                         const Object& scores =
                             GameController::Instance()->GameHud()->GetView<TeamGameStatsView>()->GetObject();
                         return scores.FindDeep("Time/Text")->Find<Text>()->GetText();
                     }),
            "00:02");
        ASSERT_TRUE(Reaches(GameStateId::RoundStarting));
        match.Run(1000);
        for (const char* name : {"ann", "bob"}) {
            match.As(name, [&] {
                const Object& banner =
                    GameController::Instance()->GameHud()->GetView<MatchStateView>()->GetObject();
                const bool isShown = banner.IsActive() && banner.Find<CanvasGroup>()->Alpha() > 0.9f;
                const auto expected = banners.find(round);
                EXPECT_EQ(isShown, expected != banners.end());
                if (isShown) EXPECT_EQ(banner.FindInChildren<Text>()->GetText(), expected->second);
            });
        }
        Play(round % 2 ? Round::CtKills : Round::TrKills);
        if (HasFatalFailure()) return;
    }
}

TEST_F(DefuseMatch, ARoundBeginsAlsoWhereAMasterTakesItsTimeAway) {
    match.isAttacked = true;
    Begin();
    ASSERT_TRUE(Reaches(GameStateId::RoundRunning));
    match.Run(500);
    ASSERT_TRUE(match.Shoot("ann", "bob"));
    match.As("ann", [] {
        RoomClient::Current().CurrentRoom()->SetProperties(
            {{"Time", nullptr}, {"C2", uint8_t(GameStateId::RoundStarting)}});
    });
    ASSERT_TRUE(match.Until([&] { return match.StateOf("bob") == GameStateId::RoundStarting; }));
    match.Run(500);
    EXPECT_TRUE(match.IsAlive("bob"));
}

TEST_F(DefuseMatch, KeepsTheWeaponsOfWhoLives) {
    Begin();
    ASSERT_TRUE(Reaches(GameStateId::RoundStarting));
    match.Run(500);
    EXPECT_TRUE(match.Until([&] { return Has("bob", WeaponId::Bomb); }));
    EXPECT_TRUE(Has("bob", WeaponId::G22) && Has("ann", WeaponId::USP));
    // Too dear: nothing is taken for it.
    Buy("ann", WeaponId::AWM);
    EXPECT_FALSE(Has("ann", WeaponId::AWM));
    const int price = Buy("ann", WeaponId::P350);
    EXPECT_EQ(match.As("ann", [&] { return PlayerPropertiesExtensions::GetMoney(match.Find("ann")); }),
              1000 - price);
    Play(Round::CtKills);
    ASSERT_TRUE(Reaches(GameStateId::RoundStarting));
    match.Run(500);
    EXPECT_TRUE(Has("ann", WeaponId::P350));
    EXPECT_FALSE(Has("ann", WeaponId::USP));
    // The bomb is there again, and there is only one.
    EXPECT_TRUE(match.Until([&] { return Has("bob", WeaponId::Bomb); }));
    EXPECT_TRUE(match.As("ann", [] { return WeaponDropManager::Instance()->GetDroppedWeapons().empty(); }));
}

// All that was done with the bomb comes again for who comes back.
TEST_F(DefuseMatch, PaysAPlantOnceAlsoAfterALostConnection) {
    Begin();
    ASSERT_TRUE(Reaches(GameStateId::RoundRunning));
    Plant();
    match.Run(1000);
    EXPECT_EQ(StandingFor("bob").bobMoney, 1400);
    const auto isInRoom = [&] { return match.As("bob", [] { return RoomClient::Current().IsInRoom(); }); };
    match.network.Cut("bob");
    ASSERT_TRUE(match.Until([&] { return !isInRoom(); }));
    match.network.Restore("bob");
    ASSERT_TRUE(match.Until([&] {
        return isInRoom() && match.As("bob", [] {
            return BombManager::IsInitialized() && BombManager::Instance()->IsBombPlanted();
        });
    }));
    match.Run(1000);
    EXPECT_EQ(StandingFor("ann").bobMoney, 1400);
    EXPECT_EQ(match.StateOf("bob"), GameStateId::BombPlanted);
}

// Their hands go up with their eyes, to above their own head.
TEST_F(DefuseMatch, WhoLooksUpPlantsTheBombOnTheGround) {
    Begin();
    ASSERT_TRUE(Reaches(GameStateId::RoundRunning));
    PlayerInputs up;
    up.AimDelta = {10, 0};
    Hold("bob", up);
    match.Run(500);
    Plant();
    match.As("ann", [&] {
        const float floor = GameController::Instance()->PlayerController()->Transform().Position().y;
        EXPECT_NEAR(BombManager::Instance()->GetBombPosition().y, floor, 0.2f);
    });
}

// The master decides before a shooter with a slow line has told of the last kill.
TEST_F(DefuseMatch, TheBestPlayerIsWhoHasShotTheLastDefender) {
    Begin();
    match.Enter("cat");
    match.ChangeTeam("cat", Team::Tr);
    match.network.SetWeather("bob", {.latency = 400});
    Play(Round::TrKills);
    EXPECT_EQ(StandingFor("cat").mvp, "bob");
}

TEST_F(DefuseMatch, WhoFallsOutOfTheLevelDiesAndLeavesTheBombInReach) {
    Begin();
    ASSERT_TRUE(Reaches(GameStateId::RoundRunning));
    const auto body = [] {
        return Ref<Object>(&GameController::Instance()->PlayerController()->Transform());
    };
    const Vector3 stood = match.As("bob", [&] { return body()->Position(); });
    PlayerInputs leap;
    leap.Jump = true;
    Hold("bob", leap);
    match.Run(300);
    match.As("bob", [&] { body()->SetPosition({900, 3, 900}); });
    ASSERT_TRUE(match.Until([&] { return !match.IsAlive("bob"); }));
    match.Run(1500);
    match.As("ann", [&] {
        EXPECT_EQ(PlayerPropertiesExtensions::GetDeaths(match.Find("bob")), 1);
        const auto& lying = WeaponDropManager::Instance()->GetDroppedWeapons();
        const auto bomb = std::ranges::find_if(
            lying, [](const auto& each) { return each.second->WeaponId() == WeaponId::Bomb; });
        ASSERT_NE(bomb, lying.end());
        EXPECT_LT(Vector3::Distance(bomb->second->GetObject().Position(), stood), 3);
    });
}

class LongRound : public DefuseMatch {
protected:
    LongRound() : DefuseMatch(2, 60) {}
};

TEST_F(LongRound, IsWatchedByWhoComesBackIntoIt) {
    match.Enter("cat");
    match.ChangeTeam("cat", Team::Ct);
    Begin();
    ASSERT_TRUE(Reaches(GameStateId::RoundRunning));
    match.LoseLine("ann");
    EXPECT_TRUE(match.Until([&] {
        return match.As("ann", [&] {
            const Ref<PlayerController>& watched = PlayerControls::Instance()->GetPlayerController();
            return watched && watched->Player() == match.Find("cat");
        });
    }));
    EXPECT_EQ(match.StateOf("ann"), GameStateId::RoundRunning);
}

TEST_F(LongRound, IsWatchedByWhoChoosesASideInIt) {
    match.Enter("cat");
    match.ChangeTeam("cat", Team::Ct);
    Begin();
    ASSERT_TRUE(Reaches(GameStateId::RoundRunning));
    match.Enter("dan");
    // Dan comes late. Cat has lived on the other side so far.
    for (const auto& [name, team] : {std::pair("dan", Team::Ct), std::pair("cat", Team::Tr)}) {
        match.As(name, [] { TeamSelectHud::Instance()->Open(); });
        match.ChangeTeam(name, team);
        match.Run(4000);
        match.As(name, [&] {
            EXPECT_FALSE(TeamSelectHud::Instance()->IsVisible()) << name;
            EXPECT_TRUE(PlayerControls::Instance()->GetPlayerController()) << name << " sees nobody";
        });
    }
}

class OneRound : public DefuseMatch {
protected:
    OneRound() : DefuseMatch(2, 14, 1) {}
};

TEST_F(OneRound, IsOverForTheBombToo) {
    Begin();
    ASSERT_TRUE(Reaches(GameStateId::RoundRunning));
    Plant();
    match.Run(30'000);
    ASSERT_TRUE(match.Shoot("bob", "ann"));
    ASSERT_TRUE(Reaches(GameStateId::LevelUp));
    match.Run(10'000);
    for (const char* name : {"ann", "bob"})
        EXPECT_FALSE(match.As(name, [] { return BombManager::Instance()->IsDetonated(); })) << name;
}

TEST_F(OneRound, HasTheSameResultForWhoComesBackAfterIt) {
    Begin();
    ASSERT_TRUE(Reaches(GameStateId::RoundRunning));
    match.network.Cut("bob");
    ASSERT_TRUE(match.Until([&] { return match.StateOf("ann") >= GameStateId::GameFinished; }));
    match.network.Restore("bob");
    ASSERT_TRUE(Reaches(GameStateId::LevelUp));
    match.Run(2000);
    match.As("bob", [&] {
        EXPECT_EQ(PlayerPropertiesExtensions::GetDeaths(match.Find("bob")), 0);
        EXPECT_EQ(PlayerPropertiesExtensions::GetScore(match.Find("bob")), 0);
    });
}

class LongFreezeTime : public DefuseMatch {
protected:
    LongFreezeTime() : DefuseMatch(40) {}
};

TEST_F(LongFreezeTime, CostsNothingWhoLosesTheLineInIt) {
    Begin();
    ASSERT_TRUE(Reaches(GameStateId::RoundStarting));
    match.Run(500);
    const int price = Buy("ann", WeaponId::P350);
    match.Run(500);
    match.LoseLine("ann");
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann"); }));
    match.Run(500);
    EXPECT_EQ(match.StateOf("ann"), GameStateId::RoundStarting);
    EXPECT_TRUE(Has("ann", WeaponId::P350));
    EXPECT_EQ(StandingFor("bob").annMoney, 1000 - price);
    match.As("bob", [&] { EXPECT_EQ(PlayerPropertiesExtensions::GetDeaths(match.Find("ann")), 0); });
}

}  // namespace
}  // namespace game
