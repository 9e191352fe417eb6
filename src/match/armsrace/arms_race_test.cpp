/*
 * Plays one arms-race match with four clients over a poor connection and checks the ladder levels
 * as each client knows them. Begin has to come first, since it seats the players and waits for
 * Playing. Kill then drives the match, while ExpectLevels and CarriedBy compare what clients hold
 * as plain text. The steps of the test build on one another, so a changed kill shifts the levels
 * expected further down.
 */
#include <gtest/gtest.h>

#include "match/armsrace/arms_race_controller.h"
#include "match/armsrace/arms_race_levels.h"
#include "match/armsrace/arms_race_rpc_helper.h"
#include "match/test_match.h"
#include "matchdata/room_properties_extensions.h"
#include "weapons/weapon_parameters.h"

namespace game {
namespace {

// Messages may come late or get lost on this line, so the tests wait with Until for a result to
// reach a client.
const LinkWeather badLine{.latency = 60, .jitter = 50, .loss = 0.05f};

// Ann and Cat are Ct, Bob and Dan are Tr.
class ArmsRaceMatch : public testing::Test {
protected:
    // Even places in all go to Ct, odd ones to Tr. A failed ASSERT here leaves only Begin, not the
    // test that called it.
    void Begin() {
        for (const std::string& name : all) match.Enter(name);
        for (size_t i = 0; i < all.size(); ++i) match.ChangeTeam(all[i], i % 2 ? Team::Tr : Team::Ct);
        ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
    }
    WeaponId WeaponOf(int level) {
        return match.As("ann", [&] { return Ladder()[level].Id(); });
    }
    // Has to be called inside As, which picks the client whose controller is read. The cast to a
    // reference throws if that controller is of another mode.
    static const std::vector<ArmsRaceWeapon>& Ladder() {
        return dynamic_cast<ArmsRaceController&>(*GameController::Instance()).Weapons();
    }
    // Both must be alive first, because either may still be waiting to respawn after an earlier
    // kill. Shoot is repeated until it returns true, and the death is awaited separately.
    void Kill(const std::string& shooter, const std::string& victim, WeaponId weapon) {
        ASSERT_TRUE(match.Until([&] { return match.IsAlive(shooter) && match.IsAlive(victim); }));
        match.Run(1500);
        ASSERT_TRUE(match.Until([&] { return match.Shoot(shooter, victim, weapon); }));
        ASSERT_TRUE(match.Until([&] { return !match.IsAlive(victim); }));
        match.Run(500);
    }
    // The levels of all, as one of them knows them: "2 0 0 1".
    std::string LevelsFor(const std::string& observer) {
        // Levels stand in the order of all, and each is followed by a space, so expected texts end
        // with one too. A player the observer doesn't find shows as "-".
        return match.As(observer, [&] {
            std::string levels;
            for (const std::string& name : all) {
                const RoomPlayer player = match.Find(name);
                levels += player ? std::to_string(ArmsRaceLevels::GetLevel(player)) + " " : "- ";
            }
            return levels;
        });
    }
    void ExpectLevels(const std::string& levels) {
        for (const std::string& name : all) {
            // Clients are asked one by one, since one may learn of a level later than another. The
            // message reads the levels again, after the waiting is over.
            EXPECT_TRUE(match.Until([&] { return LevelsFor(name) == levels; }))
                << name << " knows " << LevelsFor(name) << "in place of " << levels;
        }
    }
    std::string CarriedBy(const std::string& name) {
        return match.As(name, [&] {
            std::string carried;
            const auto weapons = GameController::Instance()->GetPlayerWeapons();
            for (const Ref<WeaponParameters>& weapon : weapons) carried += ToText(weapon->Id()) + " ";
            return carried;
        });
    }

    const std::vector<std::string> all{"ann", "bob", "cat", "dan"};
    TestMatch match{GameModeNames::ArmsRace,
                    {{"_warmupDuration", 1},
                     {"_startingDuration", 1},
                     {"_winnersDuration", 2},
                     {"_respawnTime", 1},
                     {"_untouchableTime", 0.1}},
                    badLine};
};

TEST_F(ArmsRaceMatch, IsPlayedToItsEnd) {
    Begin();
    // Two kills with the first weapon; others don't count.
    Kill("ann", "bob", WeaponOf(0));
    Kill("ann", "bob", WeaponOf(5));
    Kill("ann", "bob", WeaponOf(0));
    // The kill with the weapon of level 5 adds nothing: the count goes 1, 1, 2, and the second
    // valid kill lifts ann to level 1.
    ExpectLevels("1 0 0 0 ");
    EXPECT_EQ(CarriedBy("ann"), ToText(WeaponOf(1)) + " Knife ");

    // The enemies' best player is worth a weapon at once, and so is a knife, which costs its victim one.
    Kill("dan", "ann", WeaponOf(0));
    // A single kill is enough for dan, where ann needed two, because ann leads Ct at level 1.
    ExpectLevels("1 0 0 1 ");
    Kill("cat", "dan", WeaponId::Knife);
    // The knife moves two levels at once: cat goes from 0 to 1 and dan from 1 to 0.
    ExpectLevels("1 0 1 0 ");
    match.As("cat", [] { GameController::Instance()->KillPlayer(); });
    match.Run(1000);
    // Dying by one's own hand costs a level as well, so cat falls from 1 to 0.
    ExpectLevels("1 0 0 0 ");

    // Who loses the line comes back to what everybody has reached. Their own life is lost, as by their own
    // hand.
    match.As("dan", [] { ArmsRaceRpcHelper::Instance()->LevelUp(); });
    ExpectLevels("1 0 0 1 ");
    // Ann has to be alive when the line goes, or there would be no life to lose and no level to
    // pay for it.
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann"); }));
    match.Run(1000);
    match.LoseLine("ann");
    ExpectLevels("0 0 0 1 ");
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann"); }));

    const int last = match.As("ann", [&] { return int(Ladder().size()) - 1; });
    for (int level = 0; level < last; ++level) {
        // Not faster than anybody could kill so many.
        match.Run(1700);
        match.As("ann", [] { ArmsRaceRpcHelper::Instance()->LevelUp(); });
        // Ann starts from 0 again and dan stays at 1, so the first round waits for "1 0 0 1 ".
        // Waiting here keeps one step up from overtaking the one before.
        ASSERT_TRUE(match.Until([&] { return LevelsFor("ann") == std::to_string(level + 1) + " 0 0 1 "; }));
    }
    EXPECT_EQ(CarriedBy("ann"), "Knife ");
    // Reaching the last weapon doesn't end the match; the knife kill that follows does.
    EXPECT_EQ(match.StateOf("bob"), GameStateId::Playing);
    Kill("ann", "bob", WeaponId::Knife);
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Winners); }));
    // Read on the client of a loser, so the winner must have got there through the room's
    // properties.
    match.As("dan", [&] {
        const WinnersPodium podium =
            RoomPropertiesExtensions::GetWinPlayers(*RoomClient::Current().CurrentRoom());
        EXPECT_EQ(podium.FirstPlace(), match.Find("ann"));
    });
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::LevelUp); }));
}

}  // namespace
}  // namespace game
