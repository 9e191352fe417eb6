#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>

#include "backend/services/inventory/orvex_inventory_item_definition.h"
#include "backend/services/inventory/orvex_inventory_item_properties.h"
#include "backend/services/player/orvex_player.h"

namespace game {

// The kind of a request. None asks for all.
enum class OrvexMarketplaceRequestType : int32_t { None = 0, Sale = 1, Purchase = 2 };

enum class OrvexMarketplaceClosingReason : int32_t {
    None = 0,
    // The deal was made.
    SuccessTransaction = 1,
    NotEnoughFunds = 2,
    Cancelled = 3,
    SaleRequestNotFound = 4,
};

// What somebody sells or wants to buy. Lists hold requests of all kinds; the class tells them apart.
struct OrvexMarketplaceRequest {
    virtual ~OrvexMarketplaceRequest() = default;

    std::string RequestId;
    int32_t ItemDefinitionId = 0;
    // None when the back end doesn't tell.
    std::shared_ptr<OrvexPlayer> Creator;
    OrvexMarketplaceRequestType Type = OrvexMarketplaceRequestType::None;
    std::shared_ptr<const OrvexInventoryItemDefinition> Definition;
    // The price of one item, in the currency of the marketplace.
    float Price = 0;
    // In milliseconds: since 1970 from the back end, since year 1 for what this client has just asked for.
    int64_t CreateDate = 0;
    // How many are still open. Shrinks with each part that is settled, from any thread.
    std::atomic<int32_t> Quantity{0};
    // The sale that a purchase answers; empty mostly.
    std::string BySaleRequestId;
    // The properties of the offered item. None for the purchases that this client has just asked for.
    std::shared_ptr<OrvexInventoryItemProperties> ItemProperties;

    bool IsSaleRequest() const { return Type == OrvexMarketplaceRequestType::Sale; }
    bool IsPurchaseRequest() const { return Type == OrvexMarketplaceRequestType::Purchase; }
};

// A request that is listed on the marketplace.
struct OrvexMarketplaceOpenRequest : OrvexMarketplaceRequest {};

// A request that the back end is still creating or cancelling.
struct OrvexMarketplaceProcessingRequest : OrvexMarketplaceRequest {
    enum class ProcessingState : int32_t { Creating = 0, Cancelling = 1 };
    ProcessingState State = ProcessingState::Creating;
};

// The record of a request that was settled, all or a part of it.
struct OrvexMarketplaceClosedRequest : OrvexMarketplaceRequest {
    // The record's id; RequestId is the request's.
    std::string Id;
    int64_t CloseDate = 0;
    OrvexMarketplaceClosingReason Reason = OrvexMarketplaceClosingReason::None;
    // The other side of the deal; none without a deal.
    std::shared_ptr<OrvexPlayer> Partner;
    std::string PartnerRequestId;
};

}  // namespace game
