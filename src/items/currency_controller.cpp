/*
 * Shows the amounts of coins and gold, and follows the inventory's event for as long as the tab is
 * open. OnClose takes back what OnOpen subscribed.
 */
#include "items/currency_controller.h"

#include "inventory/inventory_manager.h"
#include "inventory/price_text.h"

namespace game {

REGISTER_CLASS(CurrencyController);

void CurrencyController::OnOpen() {
    // Changes while the tab was closed weren't heard, so the texts are brought up to date first.
    Refresh();
    InventoryManager::Instance()->CurrenciesUpdatedEvent.Add(this, &CurrencyController::Refresh);
}

void CurrencyController::OnClose() {
    // The manager may have ended before the tab, with nothing left to unsubscribe from.
    if (!InventoryManager::IsInitialized()) return;
    InventoryManager::Instance()->CurrenciesUpdatedEvent.Remove(this, &CurrencyController::Refresh);
}

void CurrencyController::Refresh() {
    const InventoryManager& inventory = *InventoryManager::Instance();
    _coinsText->SetText(PriceText::FormatRich(inventory.GetCoinsAmount()));
    _goldText->SetText(PriceText::FormatRich(inventory.GetGoldAmount()));
}

void CurrencyController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_coinsText));
    visit(FIELD(_coinsButton));
    visit(FIELD(_goldText));
    visit(FIELD(_goldButton));
}

}  // namespace game
