#pragma once

#include "items/cells/inventory_item_view.h"

namespace game {

// The cell of an item that the player owns: also tells whether it is new, and for whom it is equipped. Its
// markers may be missing.
class SkinItemView : public InventoryItemView {
public:
    void SetInventoryItem(const InventoryItemRef& item) override;

    void SetIsNew(bool value) { ShowMarker(_newMarker, value); }
    // Marks a badge as equipped; the other two are for skins.
    void SetIsEquipped(bool value) { ShowMarker(_equippedMarker, value); }
    void SetIsEquippedCt(bool value) { ShowMarker(_equippedCtMarker, value); }
    void SetIsEquippedTr(bool value) { ShowMarker(_equippedTrMarker, value); }

    void VisitFields(FieldVisitor& visit) override;

private:
    static void ShowMarker(const Ref<Object>& marker, bool value) {
        if (marker) marker->SetActive(value);
    }

    Ref<Object> _newMarker;
    Ref<Object> _equippedMarker;
    Ref<Object> _equippedCtMarker;
    Ref<Object> _equippedTrMarker;
};

}  // namespace game
