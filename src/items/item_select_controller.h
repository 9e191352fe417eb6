#pragma once

#include "items/cells/inventory_lists.h"
#include "ui/tabs/overlay_tab_controller.h"

namespace game {

// The cell of a list in which one item is chosen.
class ItemSelectItemView : public SkinItemView {
public:
    void SetIsSelected(bool value) { _selectMarker->SetActive(value); }
    // Shows an item. Also takes the mark off.
    void SetInventoryItem(const InventoryItemRef& item) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Object> _selectMarker;
};

// Marks the chosen item, wherever its cell is by now.
class ItemSelectScrollView : public InventoryScrollView {
protected:
    void UpdateRow(RowData& row) override;
    void OnRowSelected(RowData& row, const PointerEvent* event) override;
    void OnRowUnselected(RowData& row) override;
};

// Lets the player choose one of the items that the caller gives:
//
//     ItemSelectController::Instance()->Open(stickers, [](const InventoryItemRef& chosen) { ... });
class ItemSelectController : public OverlayTabController<ItemSelectController> {
public:
    // Called with the chosen item once the screen has closed; not when the player chooses nothing.
    Action<const InventoryItemRef&> OnSelectHandler;

    using OverlayTabController::Open;
    void Open(OrvexInventoryItems items, Action<const InventoryItemRef&> onSelect);
    // The item that the player has tapped; none until then.
    const InventoryItemRef& LastSelectedItem() const { return lastSelectedItem; }

    void Init() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override {}
    void OnClose() override {}

private:
    void OnCellClick(const Ref<SkinItemView>&, const InventoryItemRef& item, const PointerEvent*);
    void OnSelectClick();

    Ref<InventoryScrollView> _scrollView;
    Ref<Button> _selectButton;
    InventoryItemRef lastSelectedItem;
};

}  // namespace game
