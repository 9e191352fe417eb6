/*
 * Follows the search view through a cancelled search and a successful one, against a test region
 * with one player. It checks when the view appears, what progress writes into it, and that it goes
 * after a failure but stays after a success.
 */
#include "net/search/matchmaking_helper.h"
#include "net/test_search.h"
#include "settings/game_settings_manager.h"
#include "ui/ui_test.h"

namespace game {
namespace {

TEST(MatchmakingHelper, ShowsTheSearchWhileItRuns) {
    TestRegion region;
    Guest& alice = region.AddPlayer("alice");
    Client::Scope scope(alice.client);
    CapturedLog log;
    // With a stored region the helper finds its server at once and does not open the region
    // dialog.
    GameSettingsManager::Instance()->Settings()->Region = "test";

    const Ref<Object> canvas(&Object::MakeWith<Canvas>("Canvas")->GetObject());
    const Ref<MatchmakingHelper> helper =
        Assets::Load<Object>("UI/Samples/Search")->Clone(canvas)->Find<MatchmakingHelper>();
    const Ref<SearchGameHud> hud = canvas->FindInChildren<SearchGameHud>(true);
    const auto textOf = [&](const char* name) {
        return hud->GetObject().FindDeep(name)->Find<Text>()->GetText();
    };
    EXPECT_FALSE(hud->IsVisible());

    const Task<GameSearchResult> search = helper->Find(FindGameFilter(MakeTestMode()));
    EXPECT_TRUE(hud->IsVisible());
    EXPECT_EQ(textOf("Time"), "00:00");
    ASSERT_TRUE(region.Until([&] { return !textOf("Online").empty(); }));
    // One player.
    EXPECT_EQ(textOf("Online"), "2");
    EXPECT_EQ(textOf("Region"), "Test");

    canvas->FindDeep("Cancel")->Find<Button>()->Clicked();
    // The button only asks for the cancellation. The view goes when the failure has come back
    // through Run, which FailureOf waits for.
    EXPECT_TRUE(hud->IsVisible());
    EXPECT_TRUE(region.FailureOf(search).starts_with("CanceledException"));
    EXPECT_FALSE(hud->IsVisible());
    for (const char* name : {"Online", "Region", "Ping", "Time"}) EXPECT_EQ(textOf(name), "");

    // A match that was found covers the view itself.
    FindGameFilter filter(MakeTestMode());
    // Alone in the region, the player would otherwise have nobody to complete the search with.
    filter.SkipWaitForPlayers = true;
    EXPECT_TRUE(region.Succeeds(helper->Find(filter)));
    EXPECT_TRUE(hud->IsVisible());
}

}  // namespace
}  // namespace game
