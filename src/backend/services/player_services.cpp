/*
 * Registers the services and the repeated jobs of the game client and of a dedicated game server.
 * Within one api the services share its one RpcClient, and both sets end with the same analytics.
 * Avatars and analytics also get a job, since their queues are worked off by ProcessQueue.
 */
#include "backend/services/player_services.h"

#include "backend/rpc/client_service.h"
#include "backend/rpc/orvex_game_server_api.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/services/ads/orvex_ads_service.h"
#include "backend/services/analytics/orvex_analytics.h"
#include "backend/services/friends/orvex_friends_service.h"
#include "backend/services/gameserver/orvex_game_server_player_service.h"
#include "backend/services/gameserver/orvex_game_server_stats_service.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/marketplace/orvex_marketplace_service.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "backend/services/messages/orvex_messages_service.h"
#include "backend/services/player/orvex_avatar_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "backend/services/settings/orvex_settings_service.h"
#include "backend/services/stats/orvex_player_stats_service.h"
#include "backend/services/storage/orvex_storage_service.h"

namespace game {

namespace {

void AddAnalytics(OrvexApi& api) {
    // The function is asked anew each time, so analytics sees the present state of the connection.
    // It holds the api by reference, so the api must outlive it.
    const auto analytics =
        api.AddService<OrvexAnalytics>(api.ClientService(), [&api] { return api.IsConnectedAndReady(); });
    api.AddJob({analytics.Get(), &OrvexAnalytics::ProcessQueue});
}

}  // namespace

void AddPlayerServices(OrvexPlayerApi& api) {
    RpcClient& client = api.ClientService();
    // TempPath is read right here, so it has to be set before this function runs.
    const auto avatars = api.AddService<OrvexAvatarService>(client, OrvexPlayerApi::TempPath());
    api.AddJob({avatars.Get(), &OrvexAvatarService::ProcessQueue});
    // Its Load calls OrvexAvatarService::Instance(), so the avatar service has to be registered by
    // then.
    api.AddService<OrvexPlayerService>(client);
    api.AddService<OrvexPlayerStatsService>(client);
    api.AddService<OrvexFriendsService>(client);
    api.AddService<OrvexMatchmakingService>(client);
    api.AddService<OrvexInventoryService>(client);
    api.AddService<OrvexStorageService>(client);
    api.AddService<OrvexSettingsService>(client);
    api.AddService<OrvexAdsService>(client);
    api.AddService<OrvexMessagesService>(client);
    api.AddService<OrvexMarketplaceService>(client);
    AddAnalytics(api);
}

// Needs no temporary path, as a server has no avatar service.
void AddGameServerServices(OrvexGameServerApi& api) {
    RpcClient& client = api.ClientService();
    api.AddService<OrvexGameServerStatsService>(client);
    api.AddService<OrvexGameServerPlayerService>(client);
    api.AddService<OrvexGameServerSettingsService>(client);
    AddAnalytics(api);
}

}  // namespace game
