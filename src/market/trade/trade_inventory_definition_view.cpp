#include "market/trade/trade_inventory_definition_view.h"

#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"

namespace game {

REGISTER_CLASS(TradeInventoryDefinitionView);

void TradeInventoryDefinitionView::SetTrade(const OrvexMarketplaceTrade& trade) {
    SetDefinition(*trade.Definition);
    const CollectionId id = InventoryExtension::GetCollection(*trade.Definition);
    const Ref<CollectionDefinition> collection =
        id == CollectionId::None ? nullptr : InventoryManager::Instance()->GetCollectionDefinition(id);
    _collectionImage->SetEnabled(bool(collection));
    _collectionNameText->SetEnabled(bool(collection));
    if (!collection) return;
    _collectionImage->SetSprite(collection->Image());
    _collectionNameText->SetText(collection->DisplayName());
}

void TradeInventoryDefinitionView::VisitFields(FieldVisitor& visit) {
    InventoryItemView::VisitFields(visit);
    visit(FIELD(_collectionImage));
    visit(FIELD(_collectionNameText));
}

}  // namespace game
