#include "items/shop/promocode_tab_controller.h"

#include "inventory/inventory_manager.h"
#include "ui/dialogs/backend_action_runner.h"

namespace game {

REGISTER_CLASS(PromocodeTabController);

void PromocodeTabController::Init() {
    if (IsInitialized()) return;
    TabController::Init();
    _button->Clicked.Add(this, &PromocodeTabController::OnButtonClick);
}

Task<> PromocodeTabController::ActivatePromocode() {
    const InventoryManager::Exchange activating = BackendActionRunner::AsyncComplete(
        InventoryManager::Instance()->ExecuteReceipt("PROMOCODE_" + _inputField->GetText()));
    co_await activating;
    if (!IsMissing()) _inputField->SetText("");
}

void PromocodeTabController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_inputField));
    visit(FIELD(_button));
}

}  // namespace game
