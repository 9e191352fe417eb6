#include "market/actions/open_trade.h"

#include "backend/services/marketplace/orvex_marketplace_service.h"
#include "core/texts/localized_texts.h"
#include "market/trade/trade_controller.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/dialogs/dialogs.h"

namespace game {

Task<> OpenTrade(int32_t itemDefinitionId) {
    const Ref<OrvexMarketplaceService> market = OrvexMarketplaceService::Instance();
    if (!market->IsEnabled()) {
        Dialogs::Message(LocalizedTexts::Common::Error(), LocalizedTexts::Marketplace::NotAvailableState(),
                         nullptr);
        co_return;
    }
    const Task<TradeRef> asking = BackendActionRunner::AsyncComplete(market->GetTradeAsync(itemDefinitionId));
    const TradeRef trade = co_await asking;
    // The menu may have gone meanwhile.
    if (trade && TradeController::Instance()) TradeController::Instance()->Open(trade);
}

}  // namespace game
