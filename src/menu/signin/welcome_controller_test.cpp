#include "backend/rpc/scripted_peer.h"
#include "core/ads/video_ads_manager.h"
#include "engine/platform/web_page.h"
#include "menu/menu_test.h"

namespace game {
namespace {

TEST(Welcome, AsksOnceAndGoesOnWithEitherAnswer) {
    for (const bool agrees : {true, false}) {
        ScriptedPeer peer;
        MenuPlayer player(peer.Port());
        std::string page;
        *WebPage::Opener = [&](const std::string& address) { page = address; };
        EXPECT_FALSE(VideoAdsManager::IsGdprConsentExists());
        player.Start();
        player.Press("PolicyPage");
        EXPECT_EQ(page, "https://game.example/privacy");
        EXPECT_FALSE(VideoAdsManager::IsGdprConsentExists());

        player.Press(agrees ? "Yes" : "No");
        EXPECT_TRUE(VideoAdsManager::IsGdprConsentExists());
        EXPECT_EQ(VideoAdsManager::IsGdprConsent(), agrees);
        EXPECT_TRUE(player.WaitUntil([&] { return Scenes::IsLoaded(SceneNames::MainScene); }));

        player.Start();
        EXPECT_TRUE(player.WaitUntil([&] { return Scenes::IsLoaded(SceneNames::WelcomeScene); }));
        EXPECT_FALSE(player.IsShown("Privacy"));
        EXPECT_TRUE(player.WaitUntil([&] { return Scenes::IsLoaded(SceneNames::MainScene); }));
    }
}

}  // namespace
}  // namespace game
