/*
 * Adds to the common cell for whom the item is equipped and whether it is new. Each marker is set
 * on or off at each call, so a reused cell keeps none from its last item.
 */
#include "items/cells/skin_item_view.h"

#include "inventory/inventory_extension.h"

namespace game {

REGISTER_CLASS(SkinItemView);

void SkinItemView::SetInventoryItem(const InventoryItemRef& item) {
    InventoryItemView::SetInventoryItem(item);
    const bool isBadge = InventoryExtension::IsBadge(*item->Definition);
    // Badges aren't equipped by team, so they never light the two team markers.
    SetIsEquippedTr(!isBadge && InventoryExtension::IsEquippedFor(*item, Team::Tr));
    SetIsEquippedCt(!isBadge && InventoryExtension::IsEquippedFor(*item, Team::Ct));
    SetIsEquipped(isBadge && InventoryExtension::IsEquipped(*item));
    SetIsNew(InventoryExtension::IsNew(*item));
}

void SkinItemView::VisitFields(FieldVisitor& visit) {
    InventoryItemView::VisitFields(visit);
    visit(FIELD(_newMarker));
    visit(FIELD(_equippedMarker));
    visit(FIELD(_equippedCtMarker));
    visit(FIELD(_equippedTrMarker));
}

}  // namespace game
