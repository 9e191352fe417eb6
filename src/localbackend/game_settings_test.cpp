#include "backend/services/ads/orvex_ads_service.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/settings/orvex_settings_service.h"
#include "engine/text/json.h"
#include "localbackend/test_players.h"

namespace game {
namespace {

TEST(LocalGameSettings, ServersAreWhereThePlayerHasFoundTheBackEnd) {
    const BackgroundBackEnd backEnd(TestBackEnd());
    TestPlayer player(backEnd.Port(), "alice");
    const auto regions = player.Ask([] { return OrvexSettingsService::Instance()->GetSetting("regions"); });
    ASSERT_TRUE(regions);
    EXPECT_EQ(Json::Parse(*regions).Find("Servers")->items.at(0).Find("Dns")->text, "127.0.0.1");
}

TEST(LocalGameSettings, TheBannerIsThatOfTheFirstStartUntilTheGiftIsTaken) {
    const BackgroundBackEnd backEnd(TestBackEnd());
    TestPlayer player(backEnd.Port(), "alice");
    const auto isFirstStart = [&] {
        const std::string text = player.Do([] { return OrvexAdsService::Instance()->GetAdsDefinition(); });
        const Json banner = Json::Parse(text);
        // What a JPEG file begins with.
        EXPECT_TRUE(banner.Find("imageBase64")->text.starts_with("/9j/"));
        return banner.Find("isFirstStart")->boolean;
    };
    EXPECT_TRUE(isFirstStart());
    player.Do([] {
        return OrvexInventoryService::Instance()->ExchangeInventoryItems("FIRST_START_RECIPE", {}, {});
    });
    EXPECT_FALSE(isFirstStart());
}

}  // namespace
}  // namespace game
