/*
 * Fetches the ads definition by a task that OrvexPlayerApi runs; it captures this, so the service
 * has to outlive it.
 */
#include "backend/services/ads/orvex_ads_service.h"

#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/remote/ads_remote_service.h"

namespace game {

OrvexAdsService::OrvexAdsService(RpcClient& client) : remote(std::make_unique<AdsRemoteService>(&client)) {}

// Defined where AdsRemoteService is complete, as unique_ptr needs for deleting it.
OrvexAdsService::~OrvexAdsService() = default;

Task<std::string> OrvexAdsService::GetAdsDefinition() {
    return OrvexPlayerApi::Instance().Async([this] { return remote->GetAdsDefinition(); });
}

}  // namespace game
