#include "items/shop/packs_tab_controller.h"

#include "inventory/inventory_manager.h"
#include "items/items_controller.h"

namespace game {

REGISTER_CLASS(PacksTabController);

void PacksTabController::Pack::VisitFields(FieldVisitor& visit) {
    visit(FIELD(collectionId));
    visit(FIELD(shopItemView));
    visit(FIELD(price));
}

void PacksTabController::Init() {
    if (IsInitialized()) return;
    TabController::Init();
    for (const Pack& pack : _packs) {
        if (const auto collection = InventoryManager::Instance()->GetCollectionDefinition(pack.collectionId))
            pack.shopItemView->SetName(collection->DisplayName());
        pack.shopItemView->ClickHandler = [collection = pack.collectionId,
                                           price = pack.price](const PointerEvent&) {
            ItemsController::Instance()->Open(collection, price);
        };
    }
}

void PacksTabController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_packs));
}

}  // namespace game
