#include "backend/services/player_services.h"

#include "backend/rpc/client_service.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/services/ads/orvex_ads_service.h"
#include "backend/services/analytics/orvex_analytics.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/player/orvex_avatar_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "backend/services/settings/orvex_settings_service.h"
#include "backend/services/storage/orvex_storage_service.h"

namespace game {

void AddPlayerServices(OrvexPlayerApi& api) {
    RpcClient& client = api.ClientService();
    const auto avatars = api.AddService<OrvexAvatarService>(client, OrvexPlayerApi::TempPath());
    api.AddJob({avatars.Get(), &OrvexAvatarService::ProcessQueue});
    api.AddService<OrvexPlayerService>(client);
    api.AddService<OrvexInventoryService>(client);
    api.AddService<OrvexStorageService>(client);
    api.AddService<OrvexSettingsService>(client);
    api.AddService<OrvexAdsService>(client);
    const auto analytics = api.AddService<OrvexAnalytics>(client, [&api] { return api.IsConnectedAndReady(); });
    api.AddJob({analytics.Get(), &OrvexAnalytics::ProcessQueue});
}

}  // namespace game
