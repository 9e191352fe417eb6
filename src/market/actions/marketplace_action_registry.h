#pragma once

#include "market/actions/marketplace_action.h"

namespace game {

// All actions, made at the first use. One without a caption in the language of that moment stays away. Main
// thread only.
class MarketplaceActionRegistry {
public:
    // The action of a number; none when there is none.
    static const MarketplaceAction* GetAction(MarketplaceActionId id);
    static void ExecuteAction(MarketplaceActionId id, const RequestRef& request) {
        if (const MarketplaceAction* action = GetAction(id)) action->Execute(request);
    }
};

}  // namespace game
