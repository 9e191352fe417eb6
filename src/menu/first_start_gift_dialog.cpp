#include "menu/first_start_gift_dialog.h"

#include "engine/platform/web_page.h"
#include "inventory/inventory_manager.h"
#include "options/menu_settings.h"
#include "ui/dialogs/backend_action_runner.h"

namespace game {

REGISTER_CLASS(OnFirstStartGiftDialog);

void OnFirstStartGiftDialog::Show() {
    View::Show();
    // Others listen, too: the sound of a click.
    if (!std::exchange(isListening, true)) _subButton->Clicked.Add([this] { Claim(); });
}

Task<> OnFirstStartGiftDialog::Claim() {
    WebPage::Open(MenuSettings::Load()->CommunityGroupUrl());
    co_await BackendActionRunner::AsyncComplete(
        InventoryManager::Instance()->ExecuteReceipt("FIRST_START_RECIPE"));
    if (!IsMissing()) Hide();
}

void OnFirstStartGiftDialog::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_subButton));
}

}  // namespace game
