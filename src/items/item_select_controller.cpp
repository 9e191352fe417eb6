/*
 * Shows a list from the caller, lets the player choose one item and hands it to the caller's
 * handler. Open clears the last choice and disables the button, a tap stores the item and enables
 * it, and the button closes the screen before it calls the handler. The choice belongs to the row,
 * not to the cell, so the mark can return after scrolling.
 */
#include "items/item_select_controller.h"

namespace game {

REGISTER_CLASS(ItemSelectItemView);
REGISTER_CLASS(ItemSelectScrollView);
REGISTER_CLASS(ItemSelectController);

void ItemSelectItemView::SetInventoryItem(const InventoryItemRef& item) {
    SkinItemView::SetInventoryItem(item);
    SetIsSelected(false);
}

void ItemSelectItemView::VisitFields(FieldVisitor& visit) {
    SkinItemView::VisitFields(visit);
    visit(FIELD(_selectMarker));
}

static void Mark(const Ref<SkinItemView>& cell, bool selected) {
    // The cast gives null for a null cell and for one of another type, and both are passed over.
    if (auto* markable = dynamic_cast<ItemSelectItemView*>(cell.Get())) markable->SetIsSelected(selected);
}

void ItemSelectScrollView::UpdateRow(RowData& row) {
    // The base goes first: giving a cell its item takes the mark off, so the mark has to follow.
    InventoryScrollView::UpdateRow(row);
    Mark(row.View, row.Selected);
}

void ItemSelectScrollView::OnRowSelected(RowData& row, const PointerEvent*) {
    Mark(row.View, true);
}

void ItemSelectScrollView::OnRowUnselected(RowData& row) {
    Mark(row.View, false);
}

void ItemSelectController::Init() {
    if (IsInitialized()) return;
    OverlayTabController::Init();
    _scrollView->Init();
    _scrollView->ItemSelectedHandler = {this, &ItemSelectController::OnCellClick};
    // Until a tap there is no item that OnSelectClick could pass on.
    _selectButton->SetInteractable(false);
    _selectButton->Clicked.Add(this, &ItemSelectController::OnSelectClick);
}

void ItemSelectController::Open(OrvexInventoryItems items, Action<const InventoryItemRef&> onSelect) {
    OnSelectHandler = std::move(onSelect);
    lastSelectedItem = nullptr;
    _selectButton->SetInteractable(false);
    _scrollView->SetContent(std::move(items));
    Open();
}

void ItemSelectController::OnCellClick(const Ref<SkinItemView>&, const InventoryItemRef& item,
                                       const PointerEvent*) {
    lastSelectedItem = item;
    _selectButton->SetInteractable(true);
}

void ItemSelectController::OnSelectClick() {
    Close();
    GetObject().SetActive(false);
    OnSelectHandler(lastSelectedItem);
}

void ItemSelectController::VisitFields(FieldVisitor& visit) {
    OverlayTabController::VisitFields(visit);
    visit(FIELD(_scrollView));
    visit(FIELD(_selectButton));
}

}  // namespace game
