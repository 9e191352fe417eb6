#include "items/items_controller.h"

#include <algorithm>

#include "core/texts/localized_texts.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "items/inspect/inspect_controller.h"
#include "items/inventory_controller.h"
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
}

void ItemsController::Open(CollectionId newCollection, int newPrice) {
    Open();
    collection = newCollection;
    price = newPrice;
    _priceText->SetText(std::to_string(price));
    InventoryManager::BackEndDefinitions items = InventoryManager::Instance()->GetInventoryItemDefinitions();
    std::erase_if(items, [this](const ItemDefinitionRef& item) {
        return InventoryExtension::GetCollection(*item) != collection || InventoryExtension::IsBadge(*item);
    });
    _scrollView->SetContent(std::move(items));
}

void ItemsController::OnClose() {
    // The section begins at its first tab. It stays closed when the player goes elsewhere.
    const Ref<InventoryController>& section = InventoryController::Instance();
    if (section && section->IsOpen()) section->NavigateToCollections();
}

void ItemsController::OnItemClick(const Ref<InventoryItemView>&, const ItemDefinitionRef& definition,
                                  const PointerEvent*) {
    InspectController::Instance()->Open(definition);
}

Task<> ItemsController::BuyAsync() {
    std::string name = ToText(collection);
    std::ranges::replace(name, '_', ' ');
    if (const auto known = InventoryManager::Instance()->GetCollectionDefinition(collection))
        name = known->DisplayName();
    static constexpr Term question{"Inventory/PurchaseCollection"};
    const Task<bool> answer =
        Dialogs::Ask(LocalizedTexts::Inventory::PurchaseDialogTitle(), FormatText(question(), name, price));
    if (!co_await answer || IsMissing()) co_return;
    co_await BackendActionRunner::AsyncComplete(
        InventoryManager::Instance()->BuyPackAsync(collection, float(price)));
}

void ItemsController::VisitFields(FieldVisitor& visit) {
    OverlayTabController::VisitFields(visit);
    visit(FIELD(_priceText));
    visit(FIELD(_scrollView));
    visit(FIELD(_button));
}

}  // namespace game
