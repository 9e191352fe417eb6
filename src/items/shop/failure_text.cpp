/*
 * Turns a caught failure into words for the player by rethrowing it and sorting it by type, with
 * one general text for the rest.
 */
#include "items/shop/failure_text.h"

#include "backend/rpc/connection_error.h"
#include "backend/rpc/rpc_error.h"
#include "core/texts/localized_texts.h"

namespace game {

std::string FailureText(const std::exception_ptr& failure) {
    try {
        // The pointer must not be null, as rethrowing needs an exception.
        std::rethrow_exception(failure);
    } catch (const ConnectionFailedException&) {
        return Term("Shop/ConnectionLost")();
    } catch (const RequestTimeoutException&) {
        return Term("Shop/ConnectionLost")();
    } catch (const NotEnoughFundsRpcException&) {
        return LocalizedTexts::Inventory::PurchaseDialogNotEnoughFunds();
    } catch (...) {
        return LocalizedTexts::Dialogs::RequestFailed();
    }
}

}  // namespace game
