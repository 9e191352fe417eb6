#include "market/actions/marketplace_action_registry.h"

#include "core/log/tagged_logger.h"
#include "engine/base/client.h"
#include "engine/text/format_text.h"
#include "market/actions/marketplace_actions.h"

namespace game {

struct MarketplaceActionRegistry::Actions {
    Actions() {
        Register(std::make_unique<MarketplaceFindAction>());
        Register(std::make_unique<CancelRequestAction>());
        Register(std::make_unique<MarketplaceInspectAction>());
    }
    void Register(std::unique_ptr<MarketplaceAction> action) {
        if (action->LocalizedText().empty()) {
            LoggerOf<MarketplaceActionRegistry>().Error(
                FormatText("Action {0} is invalid (LocalizedText is null or empty)", action->Id()));
        } else {
            all.push_back(std::move(action));
        }
    }
    std::vector<std::unique_ptr<MarketplaceAction>> all;
};

const MarketplaceAction* MarketplaceActionRegistry::GetAction(MarketplaceActionId id) {
    static ClientLocal<Actions> actions;
    for (const auto& action : actions->all) {
        if (action->Id() == id) return action.get();
    }
    return nullptr;
}

}  // namespace game
