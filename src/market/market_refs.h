#pragma once

#include <memory>

#include "backend/services/marketplace/orvex_marketplace_request.h"
#include "backend/services/marketplace/orvex_marketplace_trade.h"

namespace game {

// How the screens of the market hand its records around.
using TradeRef = std::shared_ptr<OrvexMarketplaceTrade>;
using RequestRef = std::shared_ptr<OrvexMarketplaceRequest>;
using OpenRequestRef = std::shared_ptr<OrvexMarketplaceOpenRequest>;
using ClosedRequestRef = std::shared_ptr<OrvexMarketplaceClosedRequest>;

}  // namespace game
