/*
 * Lets the player pick a count for one item, shows the price and starts the purchase. Open stores
 * the item and its currency before the base class opens the screen, because OnOpen sets up the
 * display from both. From then on each change of the slider leads to RefreshCost, and the button
 * leads to Buy, which closes the screen and moves on to the inventory. OnClose drops the item and
 * the currency.
 */
#include "items/shop/buy_case_controller.h"

#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "items/inventory_controller.h"
#include "ui/dialogs/backend_action_runner.h"

namespace game {

REGISTER_CLASS(BuyCaseController);

void BuyCaseController::Init() {
    // Keeps a repeated call from registering the handlers again.
    if (IsInitialized()) return;
    TabController::Init();
    _countSlider->ValueChangedHandler = Action<int>(this, &BuyCaseController::OnCountChanged);
    _button->Clicked.Add(this, &BuyCaseController::OnButtonClick);
    _closeButton->CloseHandler = [this] { Close(); };
}

void BuyCaseController::Open(const ItemDefinitionRef& newDefinition) {
    if (!newDefinition) throw ArgumentNullException("definition");
    // Asked for before either field is written, so that if this throws, the item and currency held
    // so far stay as they were.
    const CurrencyType currency = InventoryManager::Instance()->GetBuyCurrencyId(*newDefinition);
    definition = newDefinition;
    currencyType = currency;
    Controller::Open();
}

void BuyCaseController::OnOpen() {
    _itemView->SetDefinition(*definition);
    // Sticker packs share the button sprite of cases; everything else gets the one for boxes.
    const bool isCase =
        InventoryExtension::IsCase(*definition) || InventoryExtension::IsStickerPack(*definition);
    // The cast gives null when the button has no target graphic or one that isn't an Image, and
    // the sprite is then left alone.
    if (auto* image = dynamic_cast<Image*>(_button->TargetGraphic().OrNull()))
        image->SetSprite(isCase ? _caseButtonSprite : _boxButtonSprite);
    const bool isForCoins = currencyType == CurrencyType::Coins;
    _currencyTypeImage->SetSprite(isForCoins ? _currencyCoinsSprite : _currencyGoldSprite);
    _costText->SetColour(isForCoins ? _currencyCoinsColor : _currencyGoldColor);
    // Shows the cost as well.
    _countSlider->SetValue(1);
}

void BuyCaseController::OnClose() {
    definition = nullptr;
    currencyType = CurrencyType::None;
}

void BuyCaseController::RefreshCost() {
    // After OnClose there is no item to price, so a change of the slider at that time must end
    // here.
    if (!definition) return;
    const InventoryManager& inventory = *InventoryManager::Instance();
    const int count = _countSlider->GetValue();
    const bool isEnough = inventory.IsEnoughFunds(*definition, count);
    _notEnoughFundsText->SetActive(!isEnough);
    _button->SetInteractable(isEnough);
    _costText->SetText(FormatText("{0}", inventory.GetBuyPrice(*definition, currencyType, count)));
}

Task<> BuyCaseController::Buy() {
    InventoryManager& inventory = *InventoryManager::Instance();
    const int count = _countSlider->GetValue();
    // The button's state dates from the last RefreshCost, and the funds may have changed since
    // then.
    if (!inventory.IsEnoughFunds(*definition, count)) co_return;
    const Task<OrvexInventoryItems> buying =
        BackendActionRunner::AsyncComplete(inventory.BuyInventoryItem(*definition, count));
    co_await buying;
    // The controller may have gone away during the wait, and its members must not be used after
    // that.
    if (IsMissing()) co_return;
    Close();
    InventoryController::Instance()->NavigateToInventoryTab();
}

void BuyCaseController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_itemView));
    visit(FIELD(_countSlider));
    visit(FIELD(_button));
    visit(FIELD(_buttonText));
    visit(FIELD(_caseButtonSprite));
    visit(FIELD(_boxButtonSprite));
    visit(FIELD(_notEnoughFundsText));
    visit(FIELD(_currencyTypeImage));
    visit(FIELD(_costText));
    visit(FIELD(_currencyGoldSprite));
    visit(FIELD(_currencyCoinsSprite));
    visit(FIELD(_currencyGoldColor));
    visit(FIELD(_currencyCoinsColor));
    visit(FIELD(_closeButton));
}

}  // namespace game
