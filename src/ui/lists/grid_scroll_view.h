#pragma once

#include "core/texts/localized_texts.h"
#include "ui/lists/cell_grid.h"
#include "ui/lists/recycling_list.h"

namespace game {

// A virtual list in a grid, with any number of models. It stands on an object with a ScrollArea whose
// content, hanging on its upper edge, has a GridLayout; the cell template's pivot is its centre.
template <class TV, class TM>
class GridScrollView : public RecyclingList<TV, TM> {
public:
    using typename RecyclingList<TV, TM>::RowData;

    // The event is null when code has selected the cell.
    Action<const Ref<TV>&, const TM&, const PointerEvent*> ItemSelectedHandler;
    Action<const TM&> ItemUnselectedHandler;
    // The text for an empty grid, for derived ones; this one shows an object of the template's.
    std::string EmptyText;

    // To be called by the owner, before anything else. A second call does nothing.
    void Init() {
        if (isInitialized) return;
        isInitialized = true;
        grid.Init(this->GetObject());
        MakeCells();
        UpdateEmptyView();
        grid.Area()->PositionChanged.Add(this, &GridScrollView::OnScroll);
        if (_optimizeForSafeArea) grid.FitSafeArea();
    }

    void RemoveContent(const TM& model) { this->DeleteContent(model); }
    // Draws all cells again that show something.
    void RefreshViews() {
        this->UpdateView([](const TM&) { return true; });
    }
    // Makes the content as high as the grid.
    void RecalculateTotalScale() { grid.SetCount(int(this->Content().size())); }

    void OnFrame() override {
        if (!isInitialized) return;
        const bool hasOtherCells = _optimizeForSafeArea && grid.FitSafeArea();
        if (!grid.FitWidth() && !hasOtherCells) return;
        MakeCells();
        for (const auto& row : this->Rows()) {
            if (row->Index >= 0) PlaceRow(*row);
        }
        this->UpdateViews();
    }
    void VisitFields(FieldVisitor& visit) override {
        RecyclingList<TV, TM>::VisitFields(visit);
        visit(FIELD(_emptyView));
        visit(FIELD(_optimizeForSafeArea));
    }

protected:
    void ScrollToStart() override {
        RecalculateTotalScale();
        grid.ScrollToStart();
    }
    // Equal models share one place.
    void PlaceRow(RowData& row) override { grid.Place(row.View->GetObject(), this->IndexOf(row.Model)); }
    void OnViewsUpdated(int) override {
        RecalculateTotalScale();
        UpdateEmptyView();
    }
    void ReportSelected(const Ref<TV>& view, const TM& model, const PointerEvent* event) override {
        ItemSelectedHandler(view, model, event);
    }
    void ReportUnselected(const TM& model) override { ItemUnselectedHandler(model); }

private:
    void MakeCells() {
        this->MakeRows(Ref<Object>(&grid.Content()), std::max(this->PoolSize(), grid.CellsInSight()));
    }
    void OnScroll(Vector2) { this->SetFirstIndex(grid.FirstIndex()); }
    void UpdateEmptyView() {
        if (_emptyView) _emptyView->SetActive(this->Content().empty());
    }

    Ref<Object> _emptyView;
    bool _optimizeForSafeArea = false;

    CellGrid grid;
    bool isInitialized = false;
};

}  // namespace game
