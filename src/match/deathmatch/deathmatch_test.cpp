/*
 * Four tests play deathmatches with one to four clients: choosing teams, coming back after a lost
 * line, keeping weapons and losing the spawn protection. Actions and readings run inside As, on
 * behalf of one named client, and Until lets the match go on till a condition holds. The settings
 * passed to TestMatch keep a match in the state a test needs or bring it there quickly.
 */
#include <gtest/gtest.h>

#include "engine/objects/loop.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/control.h"
#include "engine/widgets/input.h"
#include "engine/widgets/test_touch.h"
#include "engine/widgets/text.h"
#include "hud/boards/team_game_stats_view.h"
#include "hud/boards/winners_view.h"
#include "hud/game_buttons.h"
#include "hud/game_hud.h"
#include "hud/player_controls.h"
#include "hud/radar/radar_button.h"
#include "hud/radar/radar_view.h"
#include "hud/tutorial_view.h"
#include "match/team_select_hud.h"
#include "match/test_match.h"
#include "matchdata/player_properties.h"
#include "player/weaponry_controller.h"

namespace game {
namespace {

Team TeamOf(TestMatch& match, const std::string& name) {
    return match.As(name, [] { return GameController::Instance()->GetTeam(); });
}

// Goes through the button on the screen, "Ct/Select" or "Tr/Select", so that the rule for even
// teams applies as it does for a player. The side has to be the name of a child of that screen.
void Choose(TestMatch& match, const std::string& name, const char* side) {
    match.As(name,
             [&] { Tap(*TeamSelectHud::Instance()->GetObject().FindChild(std::string(side) + "/Select")); });
}

TEST(Deathmatch, TeamsAreChosenSoThatTheyStayEven) {
    // The long warm-up keeps the match in one state for the whole test, with respawning allowed.
    TestMatch match(GameModeNames::DeathMatch, {{"_warmupDuration", 60}});
    const auto isChoosing = [&](const char* name) {
        return match.As(name, [] { return TeamSelectHud::Instance()->IsOpen(); });
    };
    match.Enter("ann");
    EXPECT_TRUE(isChoosing("ann"));
    Choose(match, "ann", "Ct");
    EXPECT_EQ(TeamOf(match, "ann"), Team::Ct);
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann"); }));
    EXPECT_FALSE(isChoosing("ann"));

    // Everybody's first match begins with a lesson, which keeps nobody from playing.
    match.As("ann", [&] {
        const Ref<TutorialView> lesson = Scenes::FindComponent<TutorialView>();
        ASSERT_TRUE(lesson);
        const Ref<PlayerController>& player = GameController::Instance()->PlayerController();
        const Vector3 place = player->Transform().Position();
        // The largest distance counts, not the last one, because walking back with S may end near
        // the starting place. Each key is held for 30 steps of 0.016, about half a second.
        float farthest = 0;
        // Some begin in front of a wall.
        for (const Key key : {Key::W, Key::S}) {
            Input::FeedKey(key, true);
            for (int i = 0; i < 30; ++i) Loop::Step(0.016f);
            Input::FeedKey(key, false);
            farthest = std::max(farthest, Vector3::Distance(player->Transform().Position(), place));
        }
        EXPECT_GT(farthest, 0.5f);
        // Nor from reading the scoreboard.
        const Ref<CanvasGroup> group = lesson->GetObject().Find<CanvasGroup>();
        // The lesson has to give way while the board is open and return afterwards. Ending with
        // false also releases the key, so the next check starts with the board closed.
        for (const bool isReading : {true, false}) {
            Input::FeedKey(Key::Tab, isReading);
            for (int i = 0; i < 3; ++i) Loop::Step(0.016f);
            EXPECT_EQ(group->Alpha(), isReading ? 0 : 1);
        }
        // Nor who has won a round.
        for (const bool isReading : {true, false}) {
            GameHud::Instance()->GetView<WinnersView>()->SetVisible(isReading);
            Loop::Step(0.016f);
            EXPECT_EQ(group->Alpha(), isReading ? 0 : 1);
        }
        // The same reference is tested before and after: it turns false once the lesson is gone
        // for good.
        PressKey(Key::Return);
        Loop::Step(0.016f);
        EXPECT_FALSE(lesson);
    });

    // The button is compared on every call, also while Until repeats it below, so radar and button
    // have to appear and vanish together.
    const auto hasRadar = [&] {
        return match.As("ann", [] {
            const bool isShown = GameHud::Instance()->GetView<RadarView>()->IsVisible();
            EXPECT_EQ(GameButtons::Instance()->GetView<RadarButton>()->IsVisible(), isShown)
                << "no empty disc where the radar was";
            return isShown;
        });
    };
    EXPECT_TRUE(hasRadar());
    match.As("ann", [] {
        const Ref<RadarButton> button = GameButtons::Instance()->GetView<RadarButton>();
        // Holding the button opens the whole map, and its own disc has to be hidden for just that
        // long.
        button->Down();
        EXPECT_EQ(button->Find<CanvasGroup>()->Alpha(), 0) << "no disc beside the whole map";
        button->Up();
        EXPECT_EQ(button->Find<CanvasGroup>()->Alpha(), 1);
    });
    match.As("ann", [] { GameController::Instance()->KillPlayer(); });
    EXPECT_TRUE(match.Until([&] { return !hasRadar(); }));

    match.Enter("bob");
    Choose(match, "bob", "Ct");
    // Ct already has ann, who counts although she is dead, so a second player there would make it
    // 2 to 0. Bob is refused, stays without a team and still has the choice before him.
    EXPECT_EQ(TeamOf(match, "bob"), Team::None);
    EXPECT_TRUE(isChoosing("bob"));
    Choose(match, "bob", "Tr");
    EXPECT_EQ(TeamOf(match, "bob"), Team::Tr);
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("bob"); }));
}

TEST(Deathmatch, WhoComesBackSeesScoresAndTeamsAsTheyAreNow) {
    TestMatch match(GameModeNames::DeathMatch, {{"_warmupDuration", 1}, {"_startingDuration", 1}});
    for (const char* name : {"ann", "bob", "cat", "dan"}) match.Enter(name);
    for (const char* name : {"ann", "cat"}) match.ChangeTeam(name, Team::Ct);
    for (const char* name : {"bob", "dan"}) match.ChangeTeam(name, Team::Tr);
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
    // The scores at the upper edge, and how many players it shows beside them.
    const auto seenBy = [&](const char* name) {
        return match.As(name, [] {
            const Object& bar =
                GameController::Instance()->GameHud()->GetView<TeamGameStatsView>()->GetObject();
            std::string seen;
            for (const std::string team : {"Ct", "Tr"}) {
                int players = 0;
                // Adds one for each active icon, so the text gives score and team size together:
                // "1 of 3; 0 of 1; " means one point and three players for Ct, none and one for
                // Tr.
                for (const Ref<Object>& icon : bar.FindDeep(team + "Players")->Children())
                    players += icon->IsActive();
                seen += bar.FindDeep(team + "Score")->FindInChildren<Text>()->GetText() + " of " +
                        std::to_string(players) + "; ";
            }
            return seen;
        });
    };
    // Cat has to show the starting numbers before the line is cut, or the later comparison would
    // prove nothing about catching up.
    ASSERT_TRUE(match.Until([&] { return seenBy("cat") == "0 of 2; 0 of 2; "; })) << seenBy("cat");

    // Protection ends.
    match.Run(4000);
    // From here on cat hears neither of the kill nor of dan's change of team.
    match.network.Cut("cat");
    ASSERT_TRUE(match.Shoot("ann", "bob"));
    match.ChangeTeam("dan", Team::Ct);
    // Ann's kill brings the point. Ct now has ann, dan and cat, who keeps the place while cut off,
    // and bob is alone in Tr. Dan's change of team gives nobody a point.
    ASSERT_TRUE(match.Until([&] { return seenBy("ann") == "1 of 3; 0 of 1; "; })) << seenBy("ann");
    match.LoseLine("cat");
    match.Run(500);
    // Cat missed both events, so these numbers have to come from what the room knows on return.
    EXPECT_EQ(seenBy("cat"), "1 of 3; 0 of 1; ");
}

TEST(Deathmatch, PlayersKeepTheirWeaponsUntilTheyChangeTeams) {
    TestMatch match(GameModeNames::DeathMatch,
                    {{"_warmupDuration", 60}, {"_respawnTime", 1}, {"_weaponBuyDuration", 3}});
    match.Enter("ann");
    match.ChangeTeam("ann", Team::Ct);
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann"); }));
    // With whatever the match does meanwhile.
    const auto has = [&](WeaponId weapon) {
        return match.As("ann", [&] {
            return GameController::Instance()->PlayerController()->WeaponryController()->HasWeapon(weapon);
        });
    };
    // The death is awaited first. Otherwise the second wait could be met by the old life, and the
    // weapons would be checked before any respawn.
    const auto dieAndComeBack = [&](const std::function<void()>& die) {
        match.As("ann", die);
        ASSERT_TRUE(match.Until([&] { return !match.IsAlive("ann"); }));
        ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann"); }));
    };
    EXPECT_TRUE(has(WeaponId::USP));
    match.As("ann", [] {
        GameController& game = *GameController::Instance();
        EXPECT_TRUE(game.CanBuyWeapons());
        // One pistol and one large gun, so that both remembered slots are put to the test.
        for (const WeaponId id : {WeaponId::Deagle, WeaponId::AWM})
            game.BuyWeapon(game.GetWeaponParameters(id));
    });
    EXPECT_TRUE(has(WeaponId::AWM));
    dieAndComeBack([] { GameController::Instance()->KillPlayer(); });
    EXPECT_TRUE(has(WeaponId::Deagle) && has(WeaponId::AWM));
    // A little longer than the 3 seconds allowed for buying, counted from after the respawn.
    match.Run(3200);
    EXPECT_FALSE(match.As("ann", [] { return GameController::Instance()->CanBuyWeapons(); }));

    dieAndComeBack([] { GameController::Instance()->ChangeTeamTo(Team::Tr); });
    EXPECT_TRUE(has(WeaponId::G22));
    // Both pistol checks are needed: the new team's own pistol is there, and the one bought for
    // the old team is forgotten.
    EXPECT_FALSE(has(WeaponId::Deagle));
}

TEST(Deathmatch, ProtectionEndsWithTheFirstStep) {
    TestMatch match(GameModeNames::DeathMatch, {{"_warmupDuration", 60}, {"_untouchableDuration", 5}});
    match.Enter("ann");
    match.ChangeTeam("ann", Team::Ct);
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann"); }));
    // Read from the player's properties and the room's clock, which is how the protection is known
    // to others too.
    const auto isProtected = [&] {
        return match.As("ann", [] {
            const RoomClient& client = RoomClient::Current();
            return PlayerProperties::IsUntouchable(client.LocalPlayer(), client.Time());
        });
    };
    match.Run(1000);
    EXPECT_TRUE(isProtected());
    match.As("ann", [] {
        // The old filter is copied into the new one before it is replaced, so it still runs.
        // Vertical is set ahead of that call, so the old filter already sees a walking player.
        auto& filter = GameController::Instance()->PlayerControls()->InputFilter;
        filter = [old = filter](PlayerInputs& inputs) {
            inputs.Vertical = 1;
            old(inputs);
        };
    });
    // About 1.5 seconds have passed since the spawn, well short of the 5 seconds of protection, so
    // only the walking can have ended it.
    match.Run(500);
    EXPECT_FALSE(isProtected());
}

}  // namespace
}  // namespace game
