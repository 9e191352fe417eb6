#include "menu/first_start_gift_dialog.h"

#include "engine/platform/web_page.h"
#include "inventory/inventory_manager.h"
#include "options/menu_settings.h"
#include "ui/dialogs/backend_action_runner.h"

namespace game {

REGISTER_CLASS(OnFirstStartGiftDialog);

void OnFirstStartGiftDialog::Show() {
    View::Show();
    _subButton->Clicked.Clear();
    _subButton->Clicked.Add([this] { Claim(); });
}

Task<> OnFirstStartGiftDialog::Claim() {
    WebPage::Open(MenuSettings::Load()->CommunityGroupUrl());
    const auto claim = BackendActionRunner::AsyncComplete(
        InventoryManager::Instance()->ExecuteReceipt("FIRST_START_RECIPE"));
    co_await claim;
    if (!IsMissing()) Hide();
}

void OnFirstStartGiftDialog::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_subButton));
}

}  // namespace game
