#pragma once

#include <cstdint>
#include <string>

#include "engine/text/enum_names.h"
#include "market/market_refs.h"

namespace game {

enum class MarketplaceActionId : int32_t { CancelRequest = 0, FindOnMarketplace = 1, Inspect = 2 };
ENUM_NAMES(MarketplaceActionId, {"CancelRequest", MarketplaceActionId::CancelRequest},
           {"FindOnMarketplace", MarketplaceActionId::FindOnMarketplace},
           {"Inspect", MarketplaceActionId::Inspect});

// Something that the player can do with a request of theirs. It has no state.
class MarketplaceAction {
public:
    virtual ~MarketplaceAction() = default;
    virtual MarketplaceActionId Id() const = 0;
    // The caption in the language of the moment.
    virtual std::string LocalizedText() const = 0;
    // Starts the action and returns. Called for what IsSupported has said yes to.
    virtual void Execute(const RequestRef& request) const = 0;
    virtual bool IsSupported(const RequestRef& request) const = 0;
};

}  // namespace game
