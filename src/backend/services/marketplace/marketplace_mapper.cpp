#include "backend/services/marketplace/marketplace_mapper.h"

#include "backend/services/inventory/inventory_mapper.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/player/player_mapper.h"
#include "backend/services/same_number.h"

namespace game {

using namespace schema::marketplace;

namespace {

// What all three kinds of messages have.
template <class Request, class Proto>
std::shared_ptr<Request> MakeRequest(const Proto& proto) {
    auto request = std::make_shared<Request>();
    request->RequestId = proto.id();
    request->ItemDefinitionId = proto.itemdefinitionid();
    request->Definition =
        OrvexInventoryService::Instance()->GetInventoryItemDefinition(proto.itemdefinitionid());
    request->Type = MarketplaceRequestTypeMapper::ToOriginal(proto.type());
    request->Price = proto.price();
    request->CreateDate = proto.createdate();
    request->Quantity = proto.quantity();
    request->ItemProperties = ItemPropertyMapper::ToProperties(proto.properties());
    return request;
}

}  // namespace

OrvexMarketplaceRequestType MarketplaceRequestTypeMapper::ToOriginal(MarketRequestType proto) {
    return SameNumber<OrvexMarketplaceRequestType>(proto, SALE_REQUEST, PURCHASE_REQUEST, "proto");
}

MarketRequestType MarketplaceRequestTypeMapper::ToProto(OrvexMarketplaceRequestType original) {
    return SameNumber<MarketRequestType>(original, SALE_REQUEST, PURCHASE_REQUEST, "original");
}

OrvexMarketplaceClosingReason MarketplaceClosingReasonMapper::ToOriginal(ClosingReason proto) {
    return SameNumber<OrvexMarketplaceClosingReason>(proto, SUCCESS_TRANSACTION, SALE_REQUEST_NOT_FOUND,
                                                     "proto");
}

ClosingReason MarketplaceClosingReasonMapper::ToProto(OrvexMarketplaceClosingReason original) {
    return SameNumber<ClosingReason>(original, SUCCESS_TRANSACTION, SALE_REQUEST_NOT_FOUND, "original");
}

std::shared_ptr<OrvexMarketplaceOpenRequest> MarketplaceOpenRequestMapper::ToOriginal(
    const OpenRequest& proto) const {
    auto request = MakeRequest<OrvexMarketplaceOpenRequest>(proto);
    request->Creator = ToPlayer(proto.creator());
    return request;
}

std::shared_ptr<OrvexMarketplaceClosedRequest> MarketplaceClosedRequestMapper::ToOriginal(
    const ClosedRequest& proto) const {
    auto request = MakeRequest<OrvexMarketplaceClosedRequest>(proto);
    request->RequestId = proto.originid();
    request->Id = proto.id();
    request->Creator = ToPlayer(proto.creator());
    request->CloseDate = proto.closedate();
    request->Partner = ToPlayer(proto.partner());
    request->PartnerRequestId = proto.partnerrequestid();
    request->Reason = MarketplaceClosingReasonMapper::ToOriginal(proto.reason());
    return request;
}

std::shared_ptr<OrvexMarketplaceProcessingRequest> MarketplaceProcessingRequestMapper::ToOriginal(
    const ProcessingRequest& proto) const {
    auto request = MakeRequest<OrvexMarketplaceProcessingRequest>(proto);
    request->State = SameNumber<OrvexMarketplaceProcessingRequest::ProcessingState>(
        proto.state(), CREATING, CANCELLING, "processingState");
    return request;
}

std::shared_ptr<OrvexMarketplaceTrade> MarketplaceTradeMapper::ToOriginal(const Trade& proto) const {
    return std::make_shared<OrvexMarketplaceTrade>(OrvexMarketplaceTrade{
        proto.id(), OrvexInventoryService::Instance()->GetInventoryItemDefinition(proto.id()),
        proto.salescount(), proto.salesprice(), proto.purchasescount(), proto.purchasesprice()});
}

std::shared_ptr<OrvexMarketplaceSettings> MarketplaceSettingsMapper::ToOriginal(
    const MarketplaceSettings& proto) const {
    return std::make_shared<OrvexMarketplaceSettings>(OrvexMarketplaceSettings{
        proto.enabled(), proto.commissionpercent(), proto.currencyid(), proto.mincommission()});
}

}  // namespace game
