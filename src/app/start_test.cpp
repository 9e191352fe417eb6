#include <unistd.h>

#include <filesystem>

#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/stats/orvex_player_stats_service.h"
#include "engine/assets/local_store.h"
#include "engine/platform/web_page.h"
#include "localbackend/local_back_end.h"
#include "menu/menu_test.h"
#include "menu/signin/orvex_manager.h"

namespace game {
namespace {

std::string ShownName() {
    const Ref<Object> name = Object::FindByName("PlayerName");
    return name && !MenuPlayer::IsShown("Splash") ? name->Find<Text>()->GetText() : "";
}

// From the first start to the menu, through a back end that is gone for a while, and again on the next day.
TEST(Start, LeadsIntoTheMenuAndBackThere) {
    const std::string folder = testing::TempDir() + "start_test" + std::to_string(getpid());
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    BackEndSettings settings{
        .port = 0, .file = folder + "/backend.db", .content = "assets/BackEnd", .testToken = "secret"};
    auto backEnd = std::make_unique<BackgroundBackEnd>(settings);
    settings.port = backEnd->Port();
    {
        MenuPlayer player(settings.port);
        LocalStore::SetFile(folder + "/store.json");
        std::string page;
        *WebPage::Opener = [&](const std::string& address) { page = address; };
        player.Start();
        player.Press("Yes");
        EXPECT_TRUE(player.WaitUntil([] { return ShownName() == "alice"; }));
        // Nothing stands between a newcomer and the first match. It ends here.
        OrvexPlayerStatsService::Instance()->IncrementStat("deathmatch_games_played");
        const Task<> stored = OrvexPlayerStatsService::Instance()->StoreStats();
        EXPECT_TRUE(player.WaitUntil([&] { return stored.IsCompleted(); }));
        EXPECT_FALSE(player.IsShown("Ad"));
        // The banner waits until the player has lifted the finger from what they press.
        OrvexManager::Instance()->ConnectedEvent();
        const std::array<Vector3, 4> play =
            RectPlacement::Of(*Object::FindByName("PlayButton")).WorldCorners();
        const Vector2 finger = ((play[0] + play[2]) / 2).XY();
        Input::FeedTouch(0, TouchPhase::Began, finger);
        EXPECT_TRUE(player.WaitUntil([&] { return player.log.Count(", the first start") > 0; }));
        for (int i = 0; i < 3; ++i) Loop::Step(1.0f / 60);
        Input::FeedTouch(0, TouchPhase::Ended, finger);
        player.Press("CloseAd");
        EXPECT_TRUE(player.IsShown("Gift"));
        // After a lost connection the banner comes first again, and the gift once.
        OrvexManager::Instance()->ConnectedEvent();
        EXPECT_TRUE(player.WaitUntil([&] { return player.IsShown("Ad"); }));
        EXPECT_FALSE(player.IsShown("Gift"));
        player.Press("CloseAd");
        player.Press("TakeGift");
        EXPECT_TRUE(player.WaitUntil([&] { return !player.IsShown("Gift"); }));
        EXPECT_EQ(page, "https://game.example/community");
        EXPECT_FALSE(OrvexInventoryService::Instance()->GetInventoryItems().empty());
        // What was pressed before the banner. A tab takes the place of what lies over the others.
        EXPECT_FALSE(player.IsShown("PlayController"));
        EXPECT_TRUE(player.IsShown("GameModeSelectController"));
        player.Press("ProfileTab");
        EXPECT_TRUE(player.IsShown("ProfileController"));
        EXPECT_TRUE(player.WaitUntil([&] { return !player.IsShown("GameModeSelectController"); }));

        backEnd.reset();
        EXPECT_EQ(player.PressDialog(), "Connection lost: Please check your internet connection");
        EXPECT_TRUE(player.IsShown("Splash"));
        EXPECT_EQ(player.PressDialog(), "Connection lost: Please check your internet connection");
        EXPECT_TRUE(player.WaitUntil([] { return bool(MenuPlayer::DialogButton()); }));
        backEnd = std::make_unique<BackgroundBackEnd>(settings);
        player.PressDialog();
        EXPECT_TRUE(player.WaitUntil([&] { return !player.IsShown("Splash"); }));
        EXPECT_TRUE(player.IsShown("ProfileController"));
        // The banner has gone with the gift.
        EXPECT_FALSE(player.IsShown("Ad"));
        player.Press("PlayTab");
        EXPECT_EQ(ShownName(), "alice");

        // Signals that come while the menu is being prepared start nothing twice.
        player.Start(SceneNames::MainScene);
        EXPECT_TRUE(player.WaitUntil([&] { return player.IsShown("Splash"); }));
        OrvexManager::Instance()->ConnectedEvent.Add([] {
            static constinit ClientLocal<int> count;
            if (++*count == 1) OrvexManager::Instance()->ConnectedEvent();
        });
        EXPECT_TRUE(player.WaitUntil([] { return ShownName() == "alice"; }));
        // The refused connections are the only errors.
        EXPECT_EQ(player.log.Count("error"), player.log.Count("SocketException")) << player.log.Text();
    }
    MenuPlayer player(settings.port);
    LocalStore::SetFile(folder + "/store.json");
    player.Start();
    EXPECT_TRUE(player.WaitUntil([] { return ShownName() == "alice"; }));
    EXPECT_FALSE(player.IsShown("Ad") || player.IsShown("Gift"));
}

}  // namespace
}  // namespace game
