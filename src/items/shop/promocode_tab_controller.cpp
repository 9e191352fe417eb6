#include "items/shop/promocode_tab_controller.h"

#include "backend/rpc/rpc_error.h"
#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"
#include "inventory/inventory_manager.h"
#include "items/shop/received.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/dialogs/dialogs.h"

namespace game {

REGISTER_CLASS(PromocodeTabController);

void PromocodeTabController::Init() {
    if (IsInitialized()) return;
    TabController::Init();
    _button->Clicked.Add(this, &PromocodeTabController::OnButtonClick);
}

static std::string RefusalText(const std::exception_ptr& failure) {
    static constexpr Term unknown{"Shop/CodeUnknown"}, used{"Shop/CodeUsed"};
    try {
        std::rethrow_exception(failure);
    } catch (const ExchangeRecipeNotFoundRpcException&) {
        return unknown();
    } catch (const RecipeExecutionIntervalRpcException&) {
        return used();
    } catch (...) {
        return BackendActionRunner::FailureText(failure);
    }
}

Task<> PromocodeTabController::ActivatePromocode() {
    const std::string code = _inputField->GetText();
    // There is nothing to redeem yet.
    if (code.empty()) {
        _inputField->StartEditing();
        co_return;
    }
    std::shared_ptr<const OrvexInventoryResult> gift;
    std::exception_ptr failure;
    try {
        const InventoryManager::Exchange activating = BackendActionRunner::AsyncWithView(
            InventoryManager::Instance()->ExecuteReceipt("PROMOCODE_" + code));
        gift = co_await activating;
    } catch (...) {
        failure = std::current_exception();
    }
    if (IsMissing()) co_return;
    if (failure) {
        // What was typed stays, to be put right.
        const std::string text = RefusalText(failure);
        LoggerOf<PromocodeTabController>().Info(text);
        Dialogs::Message(LocalizedTexts::Common::Attention(), text, nullptr);
        co_return;
    }
    _inputField->SetText("");
    TellReceived(*gift);
}

void PromocodeTabController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_inputField));
    visit(FIELD(_button));
}

}  // namespace game
