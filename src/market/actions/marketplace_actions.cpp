#include "market/actions/marketplace_actions.h"

#include "backend/services/marketplace/orvex_marketplace_service.h"
#include "core/texts/localized_texts.h"
#include "inventory/inventory_manager.h"
#include "items/inspect/inspect_controller.h"
#include "market/actions/open_trade.h"
#include "ui/dialogs/backend_action_runner.h"

namespace game {

std::string CancelRequestAction::LocalizedText() const {
    return LocalizedTexts::Marketplace::CancelRequestAction();
}

void CancelRequestAction::Execute(const RequestRef& request) const {
    BackendActionRunner::AsyncComplete(
        OrvexMarketplaceService::Instance()->CancelRequest(request->RequestId));
}

bool CancelRequestAction::IsSupported(const RequestRef& request) const {
    return bool(std::dynamic_pointer_cast<OrvexMarketplaceOpenRequest>(request));
}

std::string MarketplaceFindAction::LocalizedText() const {
    return LocalizedTexts::Marketplace::FindOnMarketplaceAction();
}

void MarketplaceFindAction::Execute(const RequestRef& request) const {
    OpenTrade(request->Definition->Id);
}

std::string MarketplaceInspectAction::LocalizedText() const {
    return LocalizedTexts::Inventory::Inspect();
}

void MarketplaceInspectAction::Execute(const RequestRef& request) const {
    InspectController::Instance()->Open(*request);
}

bool MarketplaceInspectAction::IsSupported(const RequestRef& request) const {
    return InventoryManager::Instance()->IsInspectable(request->ItemDefinitionId);
}

}  // namespace game
