#pragma once

#include "backend/rpc/message_mapper.h"
#include "backend/schema/marketplace_message.pb.h"
#include "backend/services/marketplace/orvex_marketplace_request.h"
#include "backend/services/marketplace/orvex_marketplace_trade.h"

namespace game {

// The definitions of items are those of the running inventory service; OrvexInventoryException for one that
// it lacks. Numbers that a table doesn't know throw ArgumentOutOfRangeException.

class MarketplaceRequestTypeMapper {
public:
    static OrvexMarketplaceRequestType ToOriginal(schema::marketplace::MarketRequestType proto);
    static schema::marketplace::MarketRequestType ToProto(OrvexMarketplaceRequestType original);
};

class MarketplaceClosingReasonMapper {
public:
    static OrvexMarketplaceClosingReason ToOriginal(schema::marketplace::ClosingReason proto);
    static schema::marketplace::ClosingReason ToProto(OrvexMarketplaceClosingReason original);
};

class MarketplaceOpenRequestMapper
    : public MessageMapper<schema::marketplace::OpenRequest, OrvexMarketplaceOpenRequest> {
public:
    std::shared_ptr<OrvexMarketplaceOpenRequest> ToOriginal(
        const schema::marketplace::OpenRequest& proto) const override;
};

class MarketplaceClosedRequestMapper
    : public MessageMapper<schema::marketplace::ClosedRequest, OrvexMarketplaceClosedRequest> {
public:
    std::shared_ptr<OrvexMarketplaceClosedRequest> ToOriginal(
        const schema::marketplace::ClosedRequest& proto) const override;
};

class MarketplaceProcessingRequestMapper
    : public MessageMapper<schema::marketplace::ProcessingRequest, OrvexMarketplaceProcessingRequest> {
public:
    std::shared_ptr<OrvexMarketplaceProcessingRequest> ToOriginal(
        const schema::marketplace::ProcessingRequest& proto) const override;
};

class MarketplaceTradeMapper : public MessageMapper<schema::marketplace::Trade, OrvexMarketplaceTrade> {
public:
    std::shared_ptr<OrvexMarketplaceTrade> ToOriginal(const schema::marketplace::Trade& proto) const override;
};

class MarketplaceSettingsMapper
    : public MessageMapper<schema::marketplace::MarketplaceSettings, OrvexMarketplaceSettings> {
public:
    std::shared_ptr<OrvexMarketplaceSettings> ToOriginal(
        const schema::marketplace::MarketplaceSettings& proto) const override;
};

}  // namespace game
