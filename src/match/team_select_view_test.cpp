#include "match/team_select_view.h"

#include <gtest/gtest.h>

#include <cstdio>

#include "engine/assets/files.h"
#include "engine/assets/local_store.h"
#include "engine/widgets/test_touch.h"
#include "hud/game_hud.h"
#include "match/team_select_hud.h"
#include "match/test_match.h"
#include "matchdata/player_properties_extensions.h"

namespace game {
namespace {

TEST(TeamSelectView, MarksASideFirstAndJoinsItThen) {
    TestMatch match(GameModeNames::DeathMatch, {});
    // They know how to play.
    match.prepare["ann"] = [] { LocalStore::SetInt("tutorial", 1); };
    match.Enter("ann");
    match.Enter("bob");
    match.ChangeTeam("bob", Team::Ct);
    ASSERT_TRUE(match.Until([&] {
        return match.As("ann",
                        [&] { return PlayerPropertiesExtensions::GetTeam(match.Find("bob")) == Team::Ct; });
    }));
    match.As("ann", [] {
        const Ref<GameController>& controller = GameController::Instance();
        TeamSelectHud::Instance()->Close();
        const Ref<TeamSelectView> view = controller->GameHud()->GetView<TeamSelectView>();
        EXPECT_THROW(view->Init(nullptr), ArgumentNullException);
        view->Init(controller);
        view->Show();
        const Ref<Object> ct = view->GetObject().FindDeep("Ct");
        const Ref<Object> tr = view->GetObject().FindDeep("Tr");
        const auto canJoin = [](const Ref<Object>& side) { return side->FindDeep("Select")->IsActive(); };
        EXPECT_FALSE(canJoin(ct) || canJoin(tr));

        // There are more already.
        Tap(*ct);
        EXPECT_FALSE(canJoin(ct));
        Tap(*tr);
        EXPECT_TRUE(canJoin(tr));
        EXPECT_EQ(controller->GetTeam(), Team::None);
        Tap(*tr->FindDeep("Select"));
        EXPECT_EQ(controller->GetTeam(), Team::Tr);
    });
}

// The lesson is over the first match. Whoever has left that at the choice of a team has seen nothing of it.
TEST(TeamSelectHud, IsDoneBeforeTheTutorialIsRead) {
    TestMatch match{GameModeNames::DeathMatch, {{"_warmupDuration", 60}}};
    for (const std::string name : {"ann", "bob"}) {
        const bool isPlaying = name == "bob";
        const std::string file = testing::TempDir() + "lesson_of_" + name;
        std::remove(file.c_str());
        match.prepare[name] = [&] { LocalStore::SetFile(file); };
        match.Enter(name);
        match.Run(1000);
        const auto isTaught = [&] { return match.As(name, [] { return LocalStore::GetInt("tutorial"); }); };
        EXPECT_EQ(isTaught(), 1);
        EXPECT_FALSE(Files::Exists(file)) << "the program may end here";
        if (isPlaying) {
            match.ChangeTeam(name, Team::Ct);
            ASSERT_TRUE(match.Until([&] { return match.IsAlive(name); }));
            match.Run(300);
            EXPECT_TRUE(Files::Exists(file));
        }
        match.As(name, [] { GameManager::Instance()->ExitGame(""); });
        ASSERT_TRUE(match.Until([&] { return match.exits.contains(name); }));
        // In place of the menu.
        match.As(name, [] { Scenes::Load("Sandstone"); });
        match.Run(100);
        EXPECT_EQ(isTaught(), isPlaying);
    }
}

TEST(TeamSelectHud, BringsFriendsIntoOneTeamAsSoonAsThereAreOpponents) {
    TestMatch match(GameModeNames::DeathMatch, {});
    for (const char* name : {"ann", "bob", "eve"}) match.Enter(name);
    const auto press = [&](const char* name, const char* side) {
        match.As(name,
                 [&] { Tap(*TeamSelectHud::Instance()->GetObject().FindDeep(side)->FindDeep("Select")); });
        match.Run(300);
    };
    const auto sideOf = [&](const char* name) {
        return PlayerPropertiesExtensions::GetTeam(match.Find(name));
    };
    const auto sides = [&] {
        return match.As("ann",
                        [&] { return std::vector<Team>{sideOf("ann"), sideOf("bob"), sideOf("eve")}; });
    };
    press("ann", "Ct");
    press("bob", "Ct");
    press("eve", "Ct");
    EXPECT_EQ(sides(), (std::vector<Team>{Team::Ct, Team::None, Team::None}));
    match.As("bob", [] {
        const Ref<Object>& screen = &TeamSelectHud::Instance()->GetObject();
        EXPECT_TRUE(screen->FindDeep("Ct")->FindDeep("Full")->IsActive());
        EXPECT_FALSE(screen->FindDeep("Tr")->FindDeep("Full")->IsActive());
    });

    // Players of the computer come, whichever side they choose.
    match.areBots = true;
    match.Enter("BOT_1");
    match.Enter("BOT_2");
    match.Run(500);
    EXPECT_EQ(sides(), (std::vector<Team>{Team::Ct, Team::Ct, Team::Ct}));
}

}  // namespace
}  // namespace game
