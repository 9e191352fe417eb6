/*
 * Turns the failure of a marketplace request into one message for the player. There are two ways
 * in: Notify reads the closing reason of a request that was made, and NotifyRefused reads the type
 * of the exception that kept it from being made. Both end in Tell.
 */
#include "market/trade/request_closed_notifier.h"

#include "backend/rpc/rpc_error.h"
#include "backend/services/marketplace/orvex_marketplace_service.h"
#include "core/texts/localized_texts.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/dialogs/dialogs.h"

namespace game {

using Texts = LocalizedTexts::Marketplace;

static void Tell(const std::string& reason) {
    Dialogs::Message(LocalizedTexts::Common::Error(), reason, nullptr);
}

void RequestClosedNotifier::Notify(const PlayerRequestClosedEventArgs& args) {
    switch (args.Request->Reason) {
        case OrvexMarketplaceClosingReason::SuccessTransaction:
        case OrvexMarketplaceClosingReason::Cancelled:
            return;
        case OrvexMarketplaceClosingReason::NotEnoughFunds:
            return Tell(Texts::NotEnoughFundsReason());
        case OrvexMarketplaceClosingReason::SaleRequestNotFound:
            return Tell(Texts::SaleRequestNotFoundReason());
        // Leaves the switch for the general message below, as does a reason that has no case here.
        case OrvexMarketplaceClosingReason::None:
            break;
    }
    Tell(LocalizedTexts::Dialogs::RequestFailed());
}

void RequestClosedNotifier::NotifyRefused(const std::exception_ptr& failure) {
    // An exception_ptr doesn't reveal its type, so it is thrown again and sorted by the handlers.
    // It must not be null.
    try {
        std::rethrow_exception(failure);
    } catch (const RequestNotFoundRpcException&) {
        Tell(Texts::SaleRequestNotFoundReason());
    } catch (const NotEnoughFundsRpcException&) {
        Tell(Texts::NotEnoughFundsReason());
    } catch (const DuplicatePurchaseRpcException&) {
        Tell(Texts::DuplicatPurchaseRequest());
    } catch (...) {
        Tell(BackendActionRunner::FailureText(failure));
    }
}

}  // namespace game
