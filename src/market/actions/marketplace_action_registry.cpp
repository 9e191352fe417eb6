#include "market/actions/marketplace_action_registry.h"

#include <memory>
#include <vector>

#include "backend/services/marketplace/orvex_marketplace_service.h"
#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"
#include "engine/base/client.h"
#include "inventory/inventory_manager.h"
#include "items/inspect/inspect_controller.h"
#include "market/actions/open_trade.h"
#include "ui/dialogs/backend_action_runner.h"

namespace game {
namespace {

// Shows the trade of the request's item.
class MarketplaceFindAction : public MarketplaceAction {
public:
    MarketplaceActionId Id() const override { return MarketplaceActionId::FindOnMarketplace; }
    std::string LocalizedText() const override {
        return LocalizedTexts::Marketplace::FindOnMarketplaceAction();
    }
    void Execute(const RequestRef& request) const override { OpenTrade(request->Definition->Id); }
    bool IsSupported(const RequestRef&) const override { return true; }
};

// Takes an open request off the market, at once.
class CancelRequestAction : public MarketplaceAction {
public:
    MarketplaceActionId Id() const override { return MarketplaceActionId::CancelRequest; }
    std::string LocalizedText() const override { return LocalizedTexts::Marketplace::CancelRequestAction(); }
    void Execute(const RequestRef& request) const override {
        BackendActionRunner::AsyncComplete(
            OrvexMarketplaceService::Instance()->CancelRequest(request->RequestId));
    }
    bool IsSupported(const RequestRef& request) const override {
        return bool(std::dynamic_pointer_cast<OrvexMarketplaceOpenRequest>(request));
    }
};

// Looks at a skin from all sides.
class MarketplaceInspectAction : public MarketplaceAction {
public:
    MarketplaceActionId Id() const override { return MarketplaceActionId::Inspect; }
    std::string LocalizedText() const override { return LocalizedTexts::Inventory::Inspect(); }
    void Execute(const RequestRef& request) const override { InspectController::Instance()->Open(*request); }
    bool IsSupported(const RequestRef& request) const override {
        return InventoryManager::Instance()->IsInspectable(request->ItemDefinitionId);
    }
};

using Actions = std::vector<std::unique_ptr<MarketplaceAction>>;

Actions MakeActions() {
    Actions all;
    all.push_back(std::make_unique<MarketplaceFindAction>());
    all.push_back(std::make_unique<CancelRequestAction>());
    all.push_back(std::make_unique<MarketplaceInspectAction>());
    std::erase_if(all, [](const std::unique_ptr<MarketplaceAction>& action) {
        if (!action->LocalizedText().empty()) return false;
        LoggerOf<MarketplaceActionRegistry>().Error(
            FormatText("Action {0} is invalid (LocalizedText is null or empty)", action->Id()));
        return true;
    });
    return all;
}

// Each client has its own language.
ClientLocal<Actions> actions;

}  // namespace

const MarketplaceAction* MarketplaceActionRegistry::GetAction(MarketplaceActionId id) {
    if (actions->empty()) *actions = MakeActions();
    for (const std::unique_ptr<MarketplaceAction>& action : *actions) {
        if (action->Id() == id) return action.get();
    }
    return nullptr;
}

}  // namespace game
