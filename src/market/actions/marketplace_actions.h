#pragma once

#include "market/actions/marketplace_action.h"

namespace game {

// Takes an open request off the market, at once.
class CancelRequestAction : public MarketplaceAction {
public:
    MarketplaceActionId Id() const override { return MarketplaceActionId::CancelRequest; }
    std::string LocalizedText() const override;
    void Execute(const RequestRef& request) const override;
    bool IsSupported(const RequestRef& request) const override;
};

// Shows the trade of the request's item.
class MarketplaceFindAction : public MarketplaceAction {
public:
    MarketplaceActionId Id() const override { return MarketplaceActionId::FindOnMarketplace; }
    std::string LocalizedText() const override;
    void Execute(const RequestRef& request) const override;
    bool IsSupported(const RequestRef&) const override { return true; }
};

// Looks at a skin from all sides.
class MarketplaceInspectAction : public MarketplaceAction {
public:
    MarketplaceActionId Id() const override { return MarketplaceActionId::Inspect; }
    std::string LocalizedText() const override;
    void Execute(const RequestRef& request) const override;
    bool IsSupported(const RequestRef& request) const override;
};

}  // namespace game
