/*
 * Gives the player packs of gold by running a back end recipe for each, and counts the missing
 * amount down as they arrive. One table pairs the pack sizes with their views, and both binding
 * and pricing go over it. While a request runs, packActionInProgress turns away further packs and
 * the close button.
 */
#include "items/shop/gold_currency_controller.h"

#include "core/texts/localized_texts.h"
#include "inventory/inventory_manager.h"
#include "items/shop/missing_amount.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(GoldCurrencyPackView);
REGISTER_CLASS(GoldCurrencyController);

void GoldCurrencyPackView::OnCreate() {
    _button->Clicked.Add(this, &GoldCurrencyPackView::OnButtonClick);
}

void GoldCurrencyPackView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_button));
    visit(FIELD(_localizedPriceText));
}

// The views are pointers to members, looked up in the screen at hand. A new pack needs a field, a
// line in VisitFields and a recipe named after its size.
const GoldCurrencyController::Pack GoldCurrencyController::Packs[] = {
    {100, &GoldCurrencyController::_goldPack100},
    {500, &GoldCurrencyController::_goldPack500},
    {1000, &GoldCurrencyController::_goldPack1000},
    {3000, &GoldCurrencyController::_goldPack3000},
};

void GoldCurrencyController::Init() {
    if (IsInitialized()) return;
    TabController::Init();
    for (const Pack& pack : Packs) (this->*pack.view)->ClickHandler = [this, gold = pack.gold] { Get(gold); };
    _closeButton->CloseHandler = Action<>(this, &GoldCurrencyController::OnCloseClick);
}

void GoldCurrencyController::Open(float newRequiredAmount) {
    // Set before opening, since OnOpen shows it.
    requiredAmount = newRequiredAmount;
    Open();
}

void GoldCurrencyController::OnOpen() {
    GetObject().SetAsLastSibling();
    // No store is attached: the back end gives gold away.
    for (const Pack& pack : Packs) (this->*pack.view)->SetLocalizedPrice(Term("Shop/Free")());
    RefreshRequiredAmount();
}

void GoldCurrencyController::RefreshRequiredAmount() {
    ShowMissingAmount(*_notEnoughFundsText, "G", _goldColor, requiredAmount);
}

Task<> GoldCurrencyController::Get(int gold) {
    if (packActionInProgress) co_return;
    packActionInProgress = true;
    const InventoryManager::Exchange exchange =
        InventoryManager::Instance()->ExecuteReceipt("RECIPE_GOLD_PACK_" + std::to_string(gold));
    const InventoryManager::Exchange getting = BackendActionRunner::AsyncComplete(exchange);
    // Null counts as failed: the flag is cleared so that the player can try again, but the missing
    // amount stays.
    const bool isDone = co_await getting != nullptr;
    if (IsMissing()) co_return;
    packActionInProgress = false;
    if (!isDone) co_return;
    SoundManager::Instance()->PlayRewardTick();
    // This may go below 0, which hides the line just as 0 does.
    requiredAmount -= float(gold);
    RefreshRequiredAmount();
}

void GoldCurrencyController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_closeButton));
    visit(FIELD(_goldPack100));
    visit(FIELD(_goldPack500));
    visit(FIELD(_goldPack1000));
    visit(FIELD(_goldPack3000));
    visit(FIELD(_notEnoughFundsText));
    visit(FIELD(_goldColor));
}

}  // namespace game
