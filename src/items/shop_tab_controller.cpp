#include "items/shop_tab_controller.h"

#include "core/log/tagged_logger.h"
#include "inventory/inventory_manager.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(ShopItemView);
REGISTER_CLASS(ShopTabController);

void ShopItemView::SetPrice(float value) {
    _priceText->SetText(std::to_string(int(value)));
}

void ShopItemView::OnPointerClick(const PointerEvent& event) {
    SoundManager::Instance()->PlayClick();
    ClickHandler(event);
}

void ShopItemView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_priceText));
    visit(FIELD(_nameText));
}

const ShopTabController::Offer ShopTabController::Offers[] = {
    {InventoryItemId::OriginCase, &ShopTabController::_originCaseView, CurrencyType::Gold},
    {InventoryItemId::OriginBox, &ShopTabController::_originBoxView, CurrencyType::Coins},
    {InventoryItemId::FuriousCase, &ShopTabController::_furiousCaseView, CurrencyType::Gold},
    {InventoryItemId::FuriousBox, &ShopTabController::_furiousBoxView, CurrencyType::Coins},
    {InventoryItemId::RivalCase, &ShopTabController::_rivalCaseView, CurrencyType::Gold},
    {InventoryItemId::RivalBox, &ShopTabController::_rivalBoxView, CurrencyType::Coins},
    {InventoryItemId::FableCase, &ShopTabController::_fableCaseView, CurrencyType::Gold},
    {InventoryItemId::FableBox, &ShopTabController::_fableBoxView, CurrencyType::Coins},
    {InventoryItemId::ScorpionCase, &ShopTabController::_scorpionCaseView, CurrencyType::Gold},
    {InventoryItemId::ScorpionBox, &ShopTabController::_scorpionBoxView, CurrencyType::Coins},
    {InventoryItemId::RainbowStickerPack, &ShopTabController::_rainbowSickerPackView, CurrencyType::Gold},
};

void ShopTabController::Init() {
    if (IsInitialized()) return;
    TabController::Init();
    for (const Offer& offer : Offers) {
        try {
            Bind(offer.item, this->*offer.view, offer.currency);
        } catch (const std::exception& failure) {
            LoggerOf<ShopTabController>().Error(failure);
            (this->*offer.view)->GetObject().SetActive(false);
        }
    }
}

void ShopTabController::Bind(InventoryItemId itemId, const Ref<ShopItemView>& view, CurrencyType currency) {
    const InventoryManager& inventory = *InventoryManager::Instance();
    const ItemDefinitionRef definition = inventory.GetInventoryItemDefinition(itemId);
    view->SetPrice(inventory.GetBuyPrice(*definition, currency, 1));
    view->SetName(definition->DisplayName);
    view->ClickHandler = [this, definition](const PointerEvent& event) {
        _popupMenu->Show(definition, event.position);
    };
}

void ShopTabController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_popupMenu));
    visit(FIELD(_originCaseView));
    visit(FIELD(_originBoxView));
    visit(FIELD(_furiousCaseView));
    visit(FIELD(_furiousBoxView));
    visit(FIELD(_rivalCaseView));
    visit(FIELD(_rivalBoxView));
    visit(FIELD(_fableCaseView));
    visit(FIELD(_fableBoxView));
    visit(FIELD(_scorpionCaseView));
    visit(FIELD(_scorpionBoxView));
    visit(FIELD(_rainbowSickerPackView));
}

}  // namespace game
