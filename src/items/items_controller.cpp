/*
 * Shows the items of one collection and sells them as a pack for gold. Open stores the collection
 * and the price, fills the list and labels the button; a tap on an item opens it in the inspect
 * screen. The buy button starts a coroutine that checks the gold, asks the player, sends the
 * purchase and tells what was received. Init has to come before Open.
 */
#include "items/items_controller.h"

#include <algorithm>

#include "core/texts/localized_texts.h"
#include "inventory/inventory_extension.h"
#include "items/inspect/inspect_controller.h"
#include "items/shop/gold_currency_controller.h"
#include "items/shop/received.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/dialogs/dialogs.h"

namespace game {

REGISTER_CLASS(ItemsController);

void ItemsController::Init() {
    if (IsInitialized()) return;
    OverlayTabController::Init();
    _scrollView->Init();
    _scrollView->ItemSelectedHandler = {this, &ItemsController::OnItemClick};
    _button->Clicked.Add(this, &ItemsController::OnBuyClick);
    _currencyController->Init();
}

void ItemsController::Open(CollectionId newCollection, int newPrice) {
    Open();
    collection = newCollection;
    price = newPrice;
    _priceText->SetText(std::to_string(price));
    _titleText->SetText(CollectionName());
    _currencyController->Open();
    items = InventoryManager::Instance()->GetInventoryItemDefinitions();
    // Badges of the collection go too. HasAll reads the same filtered list, so a badge that the
    // player lacks doesn't affect the button's label.
    std::erase_if(items, [this](const ItemDefinitionRef& item) {
        return InventoryExtension::GetCollection(*item) != collection || InventoryExtension::IsBadge(*item);
    });
    _scrollView->SetContent(items);
    ShowButton();
}

std::string ItemsController::CollectionName() const {
    std::string name = ToText(collection);
    // A name such as A_B is shown as "A B".
    std::ranges::replace(name, '_', ' ');
    return name;
}

bool ItemsController::HasAll() const {
    return std::ranges::all_of(items, [](const ItemDefinitionRef& item) {
        return InventoryManager::Instance()->HasInventoryItem(InventoryItemId(item->Id));
    });
}

void ItemsController::ShowButton() {
    static constexpr Term buyAgain{"Shop/BuyAgain"};
    _buttonText->SetText(HasAll() ? buyAgain() : LocalizedTexts::Inventory::PurchaseDialogBuy());
}

void ItemsController::OnItemClick(const Ref<InventoryItemView>&, const ItemDefinitionRef& definition,
                                  const PointerEvent*) {
    InspectController::Instance()->Open(definition);
}

Task<> ItemsController::BuyAsync() {
    InventoryManager& inventory = *InventoryManager::Instance();
    // With a price of 500 and 320 gold, 180 is missing and the gold screen opens for that amount.
    // With exactly 500 gold it is 0 and the purchase goes on.
    if (const float missing = float(price) - inventory.GetGoldAmount(); missing > 0) {
        // It opens over the section.
        Close();
        GoldCurrencyController::Instance()->Open(missing);
        co_return;
    }
    static constexpr Term question{"Inventory/PurchaseCollection"};
    const Task<bool> answer = Dialogs::Ask(LocalizedTexts::Inventory::PurchaseDialogTitle(),
                                           FormatText(question(), CollectionName(), price));
    // The screen may be gone by the time the player answers, so this is checked before its members
    // are used again.
    if (!co_await answer || IsMissing()) co_return;
    const InventoryManager::Exchange buying =
        BackendActionRunner::AsyncComplete(inventory.BuyPackAsync(collection, float(price)));
    const std::shared_ptr<const OrvexInventoryResult> bought = co_await buying;
    if (IsMissing() || !bought) co_return;
    TellReceived(*bought);
    // The player may now have one of each, which changes the label.
    ShowButton();
}

void ItemsController::VisitFields(FieldVisitor& visit) {
    OverlayTabController::VisitFields(visit);
    visit(FIELD(_priceText));
    visit(FIELD(_scrollView));
    visit(FIELD(_button));
    visit(FIELD(_titleText));
    visit(FIELD(_buttonText));
    visit(FIELD(_currencyController));
}

}  // namespace game
