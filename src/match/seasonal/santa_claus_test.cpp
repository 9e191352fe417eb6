#include <gtest/gtest.h>

#include "core/texts/localized_texts.h"
#include "engine/physics/physics.h"
#include "match/seasonal/santa_clause_manager.h"
#include "match/seasonal/santa_player_controller.h"
#include "match/seasonal/santa_spawn_points.h"
#include "match/test_match.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "player/weaponry_controller.h"
#include "weapons/weapon_parameters.h"

namespace game {
namespace {

const std::vector<std::string> all{"ann", "bob", "cat", "dan"};

class SantaMatch : public TestMatch {
public:
    explicit SantaMatch(const LinkWeather& weather, double seconds = 600)
        : TestMatch("SantaClaus",
                    // Enough for all to come: the search passes over a match that plays its last two minutes.
                    {{"_warmupDuration", 10},
                     {"_startingDuration", 1},
                     {"_deathMatchDuration", seconds},
                     {"_winnersDuration", 1},
                     {"_statisticsDuration", 1},
                     {"_levelUpDuration", 1},
                     {"_rewardDuration", 1},
                     {"_nextLevelVotingDuration", 1},
                     {"_waitForNextGameTime", 1},
                     {"_respawnTime", 1},
                     {"_untouchableDuration", 0.1},
                     // One shot is enough.
                     {"_santaHealth", 900},
                     {"_santaDamageBuffer", 800},
                     {"_scorePerBuffer", 20},
                     {"_penaltyForTeammateKill", 40},
                     {"_alertScore", -50},
                     {"_kickScore", -70},
                     {"_kickWaitTime", 1}},
                    weather) {}

    void Begin() {
        for (const std::string& name : all) Enter(name);
        ASSERT_TRUE(Until([&] { return AllIn(GameStateId::Playing) && AreAlive(); }));
        Run(500);
        PutHatAway();
    }
    bool AreAlive() {
        return std::ranges::all_of(all,
                                   [&](const auto& name) { return exits.contains(name) || IsAlive(name); });
    }

    // As each client knows it: one name when they agree, "-" for nobody.
    std::string Santa() {
        std::string found;
        for (const std::string& observer : all) {
            if (exits.contains(observer)) continue;
            const std::string santa = As(observer, [&] {
                for (const RoomPlayer& player : RoomClient::Current().Players()) {
                    if (SantaClauseManager::Instance()->IsSantaClause(player)) return player.Nickname();
                }
                return std::string(SantaClauseManager::Instance()->IsSantaClausExists() ? "gone" : "-");
            });
            if (found.empty()) found = santa;
            if (found != santa) return found + " or " + santa;
        }
        return found;
    }
    void Place(const std::string& name, Vector3 position) {
        As(name, [&] { GameController::Instance()->PlayerController()->Transform().SetPosition(position); });
    }
    // In the middle of the lying hat.
    void GoToHat(const std::string& name) {
        const Ref<Object> hat =
            As(name, [] { return Object::FindByName(SantaClauseManager::SantaClausHatName); });
        ASSERT_TRUE(hat);
        Place(name, hat->Position());
    }
    // Where nobody comes in, who would take the hat at once.
    Vector3 QuietPlace() {
        return As("ann", [] {
            const auto zones = Scenes::FindComponents<SantaClauseSpawnZone>();
            Vector3 best;
            float most = 0;
            for (float x = -16; x <= 16; x += 2) {
                for (float z = -16; z <= 16; z += 2) {
                    const auto ground =
                        Physics::CastRay({x, 30, z}, -Vector3::Up, 40, Layers::MaskOf(Layers::Default));
                    if (!ground) continue;
                    float nearest = 100;
                    for (const auto& zone : zones)
                        nearest =
                            std::min(nearest, Vector3::Distance(zone->GetObject().Position(), ground->point));
                    if (nearest > most) best = ground->point;
                    most = std::max(most, nearest);
                }
            }
            return best + Vector3::Up * 0.1f;
        });
    }
    void PutHatAway() {
        if (Santa() == "-") GoToHat("ann");
        ASSERT_TRUE(Until([&] { return names.contains(Santa()); }));
        const std::string santa = Santa();
        ASSERT_TRUE(Until([&] { return TeamOf(santa) == Team::Tr && IsAlive(santa); }));
        Place(santa, QuietPlace());
        Run(500);
        As(santa, [] { GameController::Instance()->KillPlayer(); });
        ASSERT_TRUE(Until([&] { return Santa() == "-"; })) << Santa();
        ASSERT_TRUE(Until([&] { return AreAlive(); }));
        Run(1500);
    }
    void BecomeSanta(const std::string& name) {
        ASSERT_TRUE(Until([&] { return AreAlive(); }));
        ASSERT_EQ(Santa(), "-");
        GoToHat(name);
        ASSERT_TRUE(Until([&] { return Santa() == name && AreAlive(); })) << Santa();
        EXPECT_EQ(TeamOf(name), Team::Tr);
        Run(1000);
    }
    Team TeamOf(const std::string& name) {
        return As(name, [] { return GameController::Instance()->GetTeam(); });
    }
    int ScoreOf(const std::string& name) {
        return As(name, [&] { return PlayerPropertiesExtensions::GetScore(Find(name)); });
    }
    // The hat falls, and whoever lost it hunts the next Santa.
    void ExpectHatFalls(const std::string& former) {
        ASSERT_TRUE(Until([&] { return Santa() == "-"; })) << Santa();
        for (const std::string& name : all) {
            if (exits.contains(name)) continue;
            EXPECT_TRUE(As(name, [] { return Object::FindByName(SantaClauseManager::SantaClausHatName); }))
                << name;
        }
        if (exits.contains(former)) return;
        ASSERT_TRUE(Until([&] { return IsAlive(former) && TeamOf(former) == Team::Ct; }));
    }
};

TEST(SantaClaus, HatGoesFromHeadToHeadWhateverBecomesOfSanta) {
    SantaMatch match({.latency = 60, .jitter = 50, .loss = 0.05f});
    ASSERT_NO_FATAL_FAILURE(match.Begin());

    // Nobody makes somebody else Santa: the log tells who tries.
    const auto quiet = [] { Log::SetListener([](auto&&...) {}); };
    const int bob =
        match.As("bob", [] { return GameController::Instance()->PlayerController()->PlayerViewId(); });
    for (const std::string& name : all) match.As(name, quiet);
    match.As("cat", [&] {
        SantaClauseManager::Instance()->PhotonView()->CallBuffered("TryBeSantaViaServer", {bob});
    });
    match.Run(1000);
    EXPECT_EQ(match.Santa(), "-");

    // Two reach for it at once.
    match.GoToHat("ann");
    match.GoToHat("bob");
    ASSERT_TRUE(match.Until([&] { return match.Santa() == "ann" || match.Santa() == "bob"; }));
    const std::string first = match.Santa();
    const std::string second = first == "ann" ? "bob" : "ann";
    ASSERT_TRUE(match.Until([&] { return match.IsAlive(first); }));
    EXPECT_EQ(match.TeamOf(first), Team::Tr);
    EXPECT_EQ(match.TeamOf(second), Team::Ct);
    match.Place(second, match.As(second, [] { return SantaSpawnPoints().GetRandomPoint().position; }));
    match.Run(1000);
    match.As(first, [] {
        const Ref<PlayerController>& player = GameController::Instance()->PlayerController();
        EXPECT_EQ(player->GetHealth(), 900);
        EXPECT_TRUE(player->WeaponryController()->HasWeapon(WeaponId::CandyCane));
        EXPECT_EQ(player->WeaponryController()->CurrentWeapon()->WeaponParameters()->Id(),
                  WeaponId::GrenadeSnowball);
    });

    // Nobody sees how Santa dies.
    for (const std::string& name : all) {
        if (name == first) continue;
        match.As(name, [&] {
            const RoomPlayer santa = match.Find(first);
            PlayerManager::Instance()
                ->GetController(santa.Number())
                ->GetController<SantaPlayerController>()
                ->OnOcclusionBecameInvisible();
        });
    }
    ASSERT_TRUE(match.Shoot("cat", first));
    match.ExpectHatFalls(first);
    // For the damage.
    EXPECT_EQ(match.ScoreOf("cat"), 20);

    // Whoever was too late the first time still can.
    ASSERT_NO_FATAL_FAILURE(match.BecomeSanta(second));
    const int score = match.ScoreOf(second);
    match.Run(3000);
    EXPECT_NEAR(match.ScoreOf(second) - score, 3, 1);
    match.As(second, [] { GameController::Instance()->KillPlayer(); });
    match.ExpectHatFalls(second);

    ASSERT_NO_FATAL_FAILURE(match.BecomeSanta("dan"));
    match.network.Cut("dan");
    ASSERT_TRUE(
        match.Until([&] { return !match.As("dan", [] { return RoomClient::Current().IsInRoom(); }); }));
    match.network.Restore("dan");
    ASSERT_TRUE(
        match.Until([&] { return match.As("dan", [] { return RoomClient::Current().IsInRoom(); }); }));
    match.ExpectHatFalls("dan");

    ASSERT_NO_FATAL_FAILURE(match.BecomeSanta("dan"));
    // Who comes later sees the same.
    match.prepare["eve"] = quiet;
    match.Enter("eve");
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("eve"); }));
    match.As("eve", [&] { EXPECT_TRUE(SantaClauseManager::Instance()->IsSantaClause(match.Find("dan"))); });
    match.As("dan", [] { GameManager::Instance()->ExitGame(); });
    ASSERT_TRUE(match.Until([&] { return match.exits.contains("dan"); }));
    match.ExpectHatFalls("dan");
}

// She hasn't seen it.
TEST(SantaClaus, WhoComesRightAfterSantasDeathSeesTheHatAsWell) {
    SantaMatch match({});
    ASSERT_NO_FATAL_FAILURE(match.Begin());
    ASSERT_NO_FATAL_FAILURE(match.BecomeSanta("dan"));
    match.Enter("eve");
    for (const std::string& name : all)
        match.As(name, [&] { PlayerProperties::SetHealth(match.Find("dan"), 0); });
    match.As(match.MasterName(), [&] {
        const Ref<PlayerController> santa =
            PlayerManager::Instance()->GetController(match.Find("dan").Number());
        SantaClauseManager::Instance()->SantaClauseDied(*santa->GetController<SantaPlayerController>());
    });
    match.Run(200);
    for (const char* name : {"ann", "eve"})
        EXPECT_FALSE(match.As(name, [] { return SantaClauseManager::Instance()->IsSantaClausExists(); }));
}

TEST(SantaClaus, HuntersWhoKillHuntersLoseTheirPlace) {
    SantaMatch match({}, 40);
    ASSERT_NO_FATAL_FAILURE(match.Begin());
    const auto kill = [&](const char* shooter, const char* victim) {
        ASSERT_TRUE(match.Until([&] { return match.AreAlive(); }));
        match.Run(500);
        ASSERT_TRUE(match.Shoot(shooter, victim));
        ASSERT_TRUE(match.Until([&] { return !match.IsAlive(victim); }));
    };
    const int score = match.ScoreOf("bob");
    // That is how it is as long as there is no Santa.
    kill("bob", "cat");
    EXPECT_EQ(match.ScoreOf("bob"), score);
    ASSERT_NO_FATAL_FAILURE(match.BecomeSanta("ann"));
    kill("bob", "cat");
    EXPECT_EQ(match.ScoreOf("bob"), score - 40);
    kill("bob", "dan");
    EXPECT_EQ(match.ScoreOf("bob"), score - 80);
    ASSERT_TRUE(match.Until([&] { return match.exits.contains("bob"); }));
    match.As("bob",
             [&] { EXPECT_EQ(match.exits["bob"].error, LocalizedTexts::SantaClausMode::YouLostMessage()); });

    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Winners); }));
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::GameFinished); }));
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::NextLevelVote); }));
    // No team has won, so that nobody hears the music of one.
    match.As("ann", [] {
        EXPECT_FALSE(RoomPropertiesExtensions::HasFinalWinTeam(*RoomClient::Current().CurrentRoom()));
    });
    // The next match begins without a Santa.
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
}

}  // namespace
}  // namespace game
