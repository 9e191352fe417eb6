#pragma once

#include "items/cells/skin_item_view.h"
#include "ui/lists/grid_scroll_view.h"
#include "ui/lists/slide_view.h"

namespace game {

// Items that the player owns, in a grid of any length.
class InventoryScrollView : public GridScrollView<SkinItemView, InventoryItemRef> {
protected:
    void UpdateRow(RowData& row) override { row.View->SetInventoryItem(row.Model); }
    void OnRowSelected(RowData&, const PointerEvent*) override {}
    void OnRowUnselected(RowData&) override {}
};

// Kinds of items, in a grid of any length.
class InventoryDefinitionScrollView : public GridScrollView<InventoryItemView, ItemDefinitionRef> {
protected:
    void UpdateRow(RowData& row) override { row.View->SetDefinition(*row.Model); }
    void OnRowSelected(RowData&, const PointerEvent*) override {}
    void OnRowUnselected(RowData&) override {}
};

// Items that the player owns, page by page.
class InventorySlideView : public SlideView<SkinItemView, InventoryItemRef> {
protected:
    void ShowCell(const Ref<SkinItemView>& view, const InventoryItemRef& item) override {
        view->SetInventoryItem(item);
    }
    void OnCellSelected(const Ref<SkinItemView>&, const InventoryItemRef&, const PointerEvent&) override {}
};

}  // namespace game
