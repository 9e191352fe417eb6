#pragma once

#include "engine/base/task.h"
#include "inventory/collection_id.h"
#include "inventory/inventory_manager.h"
#include "items/cells/inventory_lists.h"
#include "items/currency_controller.h"
#include "ui/tabs/overlay_tab_controller.h"

namespace game {

// What is in a collection that is sold as a pack, with its price in gold and what the player has.
class ItemsController : public OverlayTabController<ItemsController> {
public:
    using OverlayTabController::Open;
    void Open(CollectionId collection, int price);

    void Init() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override {}
    void OnClose() override { _currencyController->Close(); }

private:
    void OnItemClick(const Ref<InventoryItemView>&, const ItemDefinitionRef& definition, const PointerEvent*);
    void OnBuyClick() { BuyAsync(); }
    // Asks the player first.
    Task<> BuyAsync();
    std::string CollectionName() const;
    // One of each.
    bool HasAll() const;
    void ShowButton();

    Ref<Text> _priceText;
    Ref<InventoryDefinitionScrollView> _scrollView;
    Ref<Button> _button;
    Ref<Text> _titleText;
    Ref<Text> _buttonText;
    Ref<CurrencyController> _currencyController;

    CollectionId collection = CollectionId::None;
    int price = 0;
    InventoryManager::BackEndDefinitions items;
};

}  // namespace game
