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

Task<> PromocodeTabController::ActivatePromocode() {
    std::shared_ptr<const OrvexInventoryResult> gift;
    std::exception_ptr failure;
    try {
        const InventoryManager::Exchange activating = BackendActionRunner::AsyncWithView(
            InventoryManager::Instance()->ExecuteReceipt("PROMOCODE_" + _inputField->GetText()));
        gift = co_await activating;
    } catch (...) {
        failure = std::current_exception();
    }
    if (IsMissing()) co_return;
    if (failure) {
        TellFailure(failure);
    } else {
        _inputField->SetText("");
        TellReceived(*gift);
    }
}

void PromocodeTabController::TellFailure(const std::exception_ptr& failure) {
    static constexpr Term unknown{"Shop/CodeUnknown"}, used{"Shop/CodeUsed"};
    LoggerOf<PromocodeTabController>().Info(DescribeFailure(failure));
    const std::string title = LocalizedTexts::Common::Error();
    try {
        std::rethrow_exception(failure);
    } catch (const ExchangeRecipeNotFoundRpcException&) {
        // What was typed stays, to be put right.
        Dialogs::Message(title, unknown(), {_inputField.Get(), &InputField::StartEditing});
        return;
    } catch (const RecipeExecutionIntervalRpcException&) {
        Dialogs::Message(title, used(), nullptr);
    } catch (...) {
        Dialogs::Message(title, BackendActionRunner::FailureText(failure), nullptr);
    }
    _inputField->SetText("");
}

void PromocodeTabController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_inputField));
    visit(FIELD(_button));
}

}  // namespace game
