#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/marketplace_message.pb.h"

namespace game {

// The market between players. Methods that create a request return its id.
class MarketplaceRemoteService : public RpcService {
public:
    explicit MarketplaceRemoteService(RpcClient* client) : RpcService("MarketplaceRemoteService", client) {}

    RpcMethod<std::string(schema::marketplace::CreatePurchaseBySaleArgs args)> CreatePurchaseRequestBySale{
        this, "createPurchaseRequestBySale"};
    RpcMethod<std::string(schema::marketplace::CreateSaleRequestArgs args)> CreateSaleRequest{
        this, "createSaleRequest"};
    RpcMethod<std::vector<schema::marketplace::ClosedRequest>(
        schema::marketplace::GetClosedRequestsArgs args)>
        GetPlayerClosedRequests{this, "getPlayerClosedRequests"};
    RpcMethod<std::vector<schema::marketplace::OpenRequest>(
        schema::marketplace::GetTradeOpenPurchaseRequestsArgs args)>
        GetTradeOpenPurchaseRequests{this, "getTradeOpenPurchaseRequests"};
    RpcMethod<std::vector<schema::marketplace::OpenRequest>()> GetPlayerOpenRequests{this,
                                                                                     "getPlayerOpenRequests"};
    // None when nobody has ever traded it.
    RpcMethod<std::optional<schema::marketplace::Trade>(schema::marketplace::GetTradeArgs args)> GetTrade{
        this, "getTrade"};
    // The name on the wire is in the singular.
    RpcMethod<std::vector<schema::marketplace::ProcessingRequest>()> GetPlayerProcessingRequests{
        this, "getPlayerProcessingRequest"};
    RpcMethod<std::string(schema::marketplace::CreatePurchaseRequestArgs args)> CreatePurchaseRequest{
        this, "createPurchaseRequest"};
    RpcMethod<std::vector<schema::marketplace::Trade>(schema::marketplace::GetTradesArgs args)> GetTrades{
        this, "getTrades"};
    RpcMethod<std::vector<schema::marketplace::OpenRequest>(
        schema::marketplace::GetTradeOpenSaleRequestsArgs args)>
        GetTradeOpenSaleRequests{this, "getTradeOpenSaleRequests"};
    RpcMethod<int32_t(schema::marketplace::GetClosedRequestsCountArgs args)> GetPlayerClosedRequestsCount{
        this, "getPlayerClosedRequestsCount"};
    RpcMethod<schema::marketplace::MarketplaceSettings()> GetMarketplaceSettings{this,
                                                                                 "getMarketplaceSettings"};
    RpcMethod<void(schema::marketplace::CancelRequestArgs args)> CancelRequest{this, "cancelRequest"};
};

}  // namespace game
