#include <gtest/gtest.h>

#include "engine/physics/physics.h"
#include "engine/sound/heard_sounds.h"
#include "match/flags/flag_manager.h"
#include "match/flags/flag_spawn_point.h"
#include "match/test_match.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"

namespace game {
namespace {

const LinkWeather badLine{.latency = 60, .jitter = 50, .loss = 0.05f};

// Ann and Cat are Ct, Bob and Dan are Tr.
class CaptureTheFlagMatch : public testing::Test {
protected:
    void Begin() {
        for (const char* name : {"ann", "bob"})
            match.prepare[name] = [this, name] { ears[name] = std::make_unique<HeardSounds>(); };
        for (const char* name : {"ann", "bob", "cat", "dan"}) match.Enter(name);
        match.ChangeTeam("ann", Team::Ct);
        match.ChangeTeam("bob", Team::Tr);
        match.ChangeTeam("cat", Team::Ct);
        match.ChangeTeam("dan", Team::Tr);
        ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
        EXPECT_TRUE(BecomesFor({"ann", "bob", "cat", "dan"}, "Ct at home, Tr at home, 0:0"));
    }
    void TearDown() override {
        for (auto& [name, listening] : ears) match.As(name, [&] { listening = nullptr; });
    }
    // The flag music as that player hears it: "Flag flag state=1 @3,0,-21".
    std::string Music(const std::string& name) {
        const std::string sounds = match.As(name, [&] { return ears[name]->Playing(); });
        const size_t start = sounds.find("Flag ");
        return start == std::string::npos ? "" : sounds.substr(start, sounds.find(';', start) - start);
    }
    Vector3 Base(Team team) {
        return match.As("ann", [&] {
            for (const Ref<FlagSpawnPoint>& point : Scenes::FindComponents<FlagSpawnPoint>()) {
                if (point->Team() == team) return point->GetObject().Position();
            }
            return Vector3();
        });
    }
    void Go(const std::string& name, Vector3 place) {
        ASSERT_TRUE(match.Until([&] { return match.IsAlive(name); }));
        match.As(name, [&] {
            GameController::Instance()->PlayerController()->Transform().SetPosition(place +
                                                                                    Vector3{0.3f, 0.1f, 0});
        });
    }
    std::string Describe(Team team) {
        const TeamFlagState& flag = FlagManager::Instance()->GetFlagState(team);
        const RoomPlayer carrier =
            RoomClient::Current().CurrentRoom()->FindPlayer(FlagManager::ToOwnerId(flag.PlayerId));
        const char* states[] = {"nowhere", "at home", "dropped", "with "};
        return ToText(team) + " " + states[flag.State] + (carrier ? carrier.Nickname() : "");
    }
    // "Ct at home, Tr with ann, 0:0".
    std::string SeenBy(const std::string& name) {
        return match.As(name, [&]() -> std::string {
            if (!RoomClient::Current().IsInRoom() || !FlagManager::IsInitialized()) return "not there";
            const Room& room = *RoomClient::Current().CurrentRoom();
            return Describe(Team::Ct) + ", " + Describe(Team::Tr) + ", " +
                   std::to_string(RoomPropertiesExtensions::GetTeamScore(room, Team::Ct)) + ":" +
                   std::to_string(RoomPropertiesExtensions::GetTeamScore(room, Team::Tr));
        });
    }
    testing::AssertionResult BecomesFor(const std::vector<std::string>& names, const std::string& expected) {
        const auto isSo = [&] {
            return std::ranges::all_of(names, [&](const auto& name) { return SeenBy(name) == expected; });
        };
        if (match.Until(isSo)) return testing::AssertionSuccess();
        auto failure = testing::AssertionFailure() << "expected " << expected;
        for (const std::string& name : names) failure << "; " << name << " sees " << SeenBy(name);
        return failure;
    }
    int ScoreOf(const std::string& name, const std::string& observer) {
        return match.As(observer, [&] { return PlayerPropertiesExtensions::GetScore(match.Find(name)); });
    }

    TestMatch match{GameModeNames::CaptureTheFlag,
                    {{"_warmupDuration", 1},
                     {"_startingDuration", 1},
                     {"_deathMatchDuration", 90},
                     {"_winnersDuration", 2},
                     {"_respawnTime", 1},
                     {"_untouchableDuration", 0.1}},
                    badLine};
    std::map<std::string, std::unique_ptr<HeardSounds>> ears;
};

TEST_F(CaptureTheFlagMatch, IsPlayedToItsEnd) {
    Begin();
    const std::vector<std::string> all{"ann", "bob", "cat", "dan"};

    // The music comes from the enemy's flag, or from the teammate who has it.
    const auto at = [](Vector3 place) {
        return "Flag @" + std::to_string(std::lround(place.x)) + "," + std::to_string(std::lround(place.y)) +
               "," + std::to_string(std::lround(place.z));
    };
    EXPECT_TRUE(match.Until([&] { return Music("ann") == at(Base(Team::Tr)); })) << Music("ann");
    EXPECT_EQ(Music("bob"), at(Base(Team::Ct)));

    // Whoever touches the enemy's flag has it, until they die; their own team brings it home.
    Go("ann", Base(Team::Tr));
    EXPECT_TRUE(BecomesFor(all, "Ct at home, Tr with ann, 0:0"));
    EXPECT_TRUE(match.Until([&] { return Music("ann").starts_with("Flag flag state=1"); })) << Music("ann");
    const Vector3 place = Base(Team::Tr) + Vector3{0, 0, 4};
    Go("ann", place);
    match.Run(500);
    ASSERT_TRUE(match.Shoot("bob", "ann"));
    EXPECT_TRUE(BecomesFor(all, "Ct at home, Tr dropped, 0:0"));
    match.Run(1000);
    Go("dan", place);
    EXPECT_TRUE(BecomesFor(all, "Ct at home, Tr at home, 0:0"));

    // It stays when its carrier leaves for good.
    Go("cat", Base(Team::Tr));
    EXPECT_TRUE(BecomesFor(all, "Ct at home, Tr with cat, 0:0"));
    // The others have seen them get there.
    match.Run(500);
    match.As("cat", [] { GameManager::Instance()->ExitGame(); });
    const std::vector<std::string> rest{"ann", "bob", "dan"};
    EXPECT_TRUE(BecomesFor(rest, "Ct at home, Tr dropped, 0:0"));

    // Both are away: nobody can score before their own one is back.
    Go("ann", Base(Team::Tr));
    Go("bob", Base(Team::Ct));
    EXPECT_TRUE(BecomesFor(rest, "Ct with bob, Tr with ann, 0:0"));
    Go("ann", Base(Team::Ct));
    // No flag counts sooner than somebody could have run with it.
    match.Run(15000);
    // Whoever hasn't heard yet that their own flag is gone asks for the point.
    match.As("ann", [] {
        const FlagManager& flags = *FlagManager::Instance();
        flags.PhotonView()->CallBuffered("CaptureTheFlagViaServer",
                                         {flags.GetFlagState(Team::Tr).PlayerId, Team::Tr});
    });
    match.Run(1000);
    EXPECT_TRUE(BecomesFor(rest, "Ct with bob, Tr with ann, 0:0"));
    // The two have pushed each other aside: what bob drops lies where he stands.
    const Vector3 thief = match.As(
        "bob", [] { return GameController::Instance()->PlayerController()->Transform().Position(); });
    ASSERT_TRUE(match.Shoot("ann", "bob"));
    Go("ann", thief);
    EXPECT_TRUE(match.Until([&] { return SeenBy("ann").starts_with("Ct at home"); }));
    Go("ann", Base(Team::Ct));
    EXPECT_TRUE(BecomesFor(rest, "Ct at home, Tr at home, 1:0"));
    // One for the kill.
    EXPECT_TRUE(match.Until([&] { return ScoreOf("ann", "dan") == 6; }));

    // Who comes back hears of all that again, and is paid for none of it.
    match.LoseLine("ann");
    EXPECT_TRUE(BecomesFor(rest, "Ct at home, Tr at home, 1:0"));
    match.Run(2000);
    EXPECT_EQ(ScoreOf("ann", "bob"), 6);
    EXPECT_EQ(ScoreOf("ann", "ann"), 6);

    Go("ann", Base(Team::Tr));
    EXPECT_TRUE(BecomesFor(rest, "Ct at home, Tr with ann, 1:0"));
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Winners); }));
    match.As("dan", [] {
        const RoundOutcome outcome =
            RoomPropertiesExtensions::GetFinalWinTeam(*RoomClient::Current().CurrentRoom());
        EXPECT_EQ(outcome.Team, Team::Ct);
    });
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::LevelUp); }));
    EXPECT_EQ(Music("ann") + Music("bob"), "");
    EXPECT_EQ(SeenBy("ann"), "Ct at home, Tr with ann, 1:0") << "It stood before her eyes as the match ended";
}

// Somebody's client may let it fall anywhere.
TEST_F(CaptureTheFlagMatch, AFlagThatNobodyCanReachGoesHome) {
    Begin();
    const auto isFree = [](Vector3 place, float radius) {
        return Physics::OverlapSphere(place, radius, Layers::MaskOf(Layers::Bullet)).empty();
    };
    // On a house of the level, under which there is no room, on a crate, and where it lies on the ground.
    Vector3 roof, crate, ground;
    match.As("ann", [&] {
        for (float x = -20; x <= 20; x += 0.5f) {
            for (float z = -20; z <= 20; z += 0.5f) {
                const auto top =
                    Physics::CastRay({x, 20, z}, -Vector3::Up, 20, Layers::MaskOf(Layers::Bullet));
                if (!top || !isFree(top->point + Vector3::Up, 0.5f)) continue;
                if (top->point.y > 4 && !isFree({x, 0.5f, z}, 0.1f)) roof = top->point;
                if (top->point.y > 0.8f && top->point.y < 1.5f) crate = top->point;
                if (std::abs(top->point.y) < 0.05f) ground = top->point;
            }
        }
    });
    ASSERT_GT(roof.y, 4);
    ASSERT_GT(crate.y, 0.8f);
    const std::pair<Vector3, std::string> throws[] = {{roof + Vector3::Up, "Tr at home"},
                                                      {{roof.x, 0.5f, roof.z}, "Tr at home"},
                                                      {{500, 0.5f, 0}, "Tr at home"},
                                                      {ground, "Tr dropped"},
                                                      {crate + Vector3::Up, "Tr dropped"}};
    Vector3 lies = Base(Team::Tr);
    for (const auto& [place, expected] : throws) {
        Go("ann", lies);
        ASSERT_TRUE(BecomesFor({"ann", "bob"}, "Ct at home, Tr with ann, 0:0"));
        Go("ann", Base(Team::Tr) + Vector3{0, 0, 4});
        match.As("ann", [&] {
            const int id = GameController::Instance()->PlayerController()->PlayerViewId();
            FlagManager::Instance()->ThrowFlag(id, Team::Tr, place);
        });
        EXPECT_TRUE(BecomesFor({"ann", "bob"}, "Ct at home, " + expected + ", 0:0"))
            << place.x << " " << place.y << " " << place.z;
        if (expected == "Tr dropped") lies = place;
    }
}

}  // namespace
}  // namespace game
