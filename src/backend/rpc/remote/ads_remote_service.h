/*
 * Typed calls for claiming an ad reward and fetching the ads definition, both carrying their data
 * as plain strings.
 */
#pragma once

#include "backend/rpc/rpc_service.h"

namespace game {

// Rewarded ads.
class AdsRemoteService : public RpcService {
public:
    explicit AdsRemoteService(RpcClient* client) : RpcService("AdsRemoteService", client) {}

    RpcMethod<void(std::string conditions)> GiveAdReward{this, "giveAdReward"};
    // The wire name has "Ad" where the member has "Ads".
    RpcMethod<std::string()> GetAdsDefinition{this, "getAdDefinition"};
};

}  // namespace game
