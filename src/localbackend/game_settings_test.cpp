#include "backend/rpc/remote/game_server_remote_service.h"
#include "backend/rpc/remote/game_settings_game_server_remote_service.h"
#include "backend/rpc/remote/game_settings_player_remote_service.h"
#include "backend/rpc/remote/game_settings_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "backend/services/ads/orvex_ads_service.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/settings/orvex_settings_service.h"
#include "backend/services/stats/orvex_player_stats_service.h"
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

TEST(LocalGameSettings, GameServersChangeThemForEverybody) {
    Client client;
    Client::Scope scope(client);
    const BackgroundBackEnd backEnd(TestBackEnd());
    ClientService server;
    server.Connect("127.0.0.1", backEnd.Port());
    schema::gameserver::ServerHandshake handshake;
    handshake.set_apikey("server key");
    GameServerRemoteService(&server).ServerHandshake(handshake);
    GameSettingsGameServerRemoteService settings(&server);
    settings.UpdateGameSettings("videoads_limit", "7");
    settings.UpdateGameSettings("new", "text");
    settings.DeleteGameSettings("videoads_interval");
    EXPECT_THROW(settings.DeleteGameSettings("videoads_interval"), GameSettingNotFoundRpcException);

    TestPlayer alice(backEnd.Port(), "alice");
    GameSettingsRemoteService players(&alice.Connection());
    EXPECT_THROW(players.DeleteGameSettings("new"), UnauthorizedException);
    EXPECT_THROW(players.UpdateGameSettings({}), UnauthorizedException);
    EXPECT_THROW(GameSettingsPlayerRemoteService(&alice.Connection()).UpdateGameSettings("new", {}),
                 UnauthorizedException);
    const auto read = [&](const char* name) {
        return alice.Ask([&] { return OrvexSettingsService::Instance()->GetSetting(name); });
    };
    EXPECT_EQ(read("videoads_limit"), "7");
    EXPECT_EQ(read("new"), "text");
    EXPECT_FALSE(read("videoads_interval"));
}

TEST(LocalGameSettings, TheBannerComesAfterTheFirstMatchUntilItsGiftIsTaken) {
    const BackgroundBackEnd backEnd(TestBackEnd());
    TestPlayer player(backEnd.Port(), "alice");
    const auto read = [&] {
        return player.Do([] { return OrvexAdsService::Instance()->GetAdsDefinition(); });
    };
    EXPECT_EQ(read(), "{}");
    player.Do([] {
        OrvexPlayerStatsService::Instance()->IncrementStat("defuse_games_played");
        return OrvexPlayerStatsService::Instance()->StoreStats();
    });
    const Json banner = Json::Parse(read());
    // What a JPEG file begins with.
    EXPECT_TRUE(banner.Find("imageBase64")->text.starts_with("/9j/"));
    EXPECT_TRUE(banner.Find("isFirstStart")->boolean);
    player.Do([] {
        return OrvexInventoryService::Instance()->ExchangeInventoryItems("FIRST_START_RECIPE", {}, {});
    });
    EXPECT_EQ(read(), "{}");
}

}  // namespace
}  // namespace game
