#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/texts/localized_texts.h"
#include "engine/base/log.h"
#include "engine/text/format_text.h"
#include "engine/widgets/control.h"
#include "engine/widgets/layout_group.h"
#include "engine/widgets/text.h"
#include "ui/lists/pagination_layout.h"
#include "ui/lists/slide_cell_view.h"
#include "ui/lists/view_pool.h"
#include "ui/text_view.h"

namespace game {

// A list shown page by page, in a grid with as many lines as fit the view's height.
template <class TV, class TM>
class SlideView : public View {
public:
    Action<const Ref<TV>&, const TM&, const PointerEvent&> CellSelectedHandler;
    // Shown in place of the cells when there are none; Init sets it.
    std::string EmptyText;

    // To be called by the owner once the view has its size, before anything else. A second call does nothing.
    virtual void Init() {
        if (pool) return;
        pageCellCount =
            CalculateVisibleRowCount() * _layoutGroup->ColumnsFor(RectPlacement::Of(*_layoutGroup).Width());
        if (pageCellCount == 0) {
            Log::Warning("SlideView", this->Describe() + " is lower than one of its lines: it shows nothing");
        }
        const Ref<Object> grid(&_layoutGroup->GetObject());
        if (_cellTemplate->GetObject().Parent() != grid) _cellTemplate->GetObject().SetParent(grid);
        pool = std::make_unique<ViewPool<TV>>(_cellTemplate, pageCellCount);
        BindSelectionHandler(*pool);
        _nextButton->Clicked.Add(this, &SlideView::NextPage);
        _previousButton->Clicked.Add(this, &SlideView::PreviousPage);
        _paginationLayout->PaginationHandler = Action<int>(this, &SlideView::SetPage);
        EmptyText = LocalizedTexts::Common::ListIsEmpty();
        UpdateEmptyView();
    }

    // Shows other models, from the first page on.
    virtual void SetContent(std::vector<TM> models) {
        content = std::move(models);
        page = 0;
        RefreshPage();
    }
    void Clear() { SetContent({}); }
    // Puts a model in the place of the first one that matches.
    void UpdateContent(const TM& model, const std::function<bool(const TM&)>& match) {
        const auto found = std::find_if(content.begin(), content.end(), match);
        if (found == content.end()) return;
        *found = model;
        for (const Cell& cell : cells) {
            const TM* shown = std::any_cast<TM>(&cell.taps->Model);
            if (!shown || !match(*shown)) continue;
            cell.taps->Model = model;
            return UpdateCell(cell.view, model);
        }
    }
    // Draws the page again. One that no longer has models gives way to the last one that has.
    virtual void RefreshPage() {
        if (!pool) throw InvalidOperationException(this->Describe() + " is not initialized");
        while (page > 0 && page * pageCellCount >= ContentSize()) --page;
        RefreshPagination();
        const int first = page * pageCellCount;
        const int count = std::min(pageCellCount, ContentSize() - first);
        pool->Reset();
        for (int i = 0; i < count; ++i) {
            const Ref<TV> view = pool->Get();
            cells[i].taps->Model = content[first + i];
            ShowCell(view, content[first + i]);
        }
        pool->HideUnused();
        UpdateButtons();
        UpdateEmptyView();
    }

    int PageCellCount() const { return pageCellCount; }
    int ContentSize() const { return int(content.size()); }
    const Ref<TextView>& EmptyView() const { return _emptyView; }
    const Ref<GridLayout>& GetLayoutGroup() const { return _layoutGroup; }

    void VisitFields(FieldVisitor& visit) override {
        View::VisitFields(visit);
        visit(FIELD(_layoutGroup));
        visit(FIELD(_cellTemplate));
        visit(FIELD(_itemsCounter));
        visit(FIELD(_nextButton));
        visit(FIELD(_previousButton));
        visit(FIELD(_paginationLayout));
        visit(FIELD(_emptyView));
    }

protected:
    virtual void OnCellSelected(const Ref<TV>& view, const TM& model, const PointerEvent& event) = 0;
    virtual void ShowCell(const Ref<TV>& view, const TM& model) = 0;
    // Called after UpdateContent, for a cell that is seen.
    virtual void UpdateCell(const Ref<TV>& view, const TM& model) { ShowCell(view, model); }

    // How many lines fit. Also puts what is left of the height above and below them.
    virtual int CalculateVisibleRowCount() {
        return _layoutGroup->FitLines(RectPlacement::Of(*this).Height());
    }
    virtual void BindSelectionHandler(ViewPool<TV>& views) {
        // Also creates them.
        for (const Ref<TV>& view : views.GetItems(views.GetPoolSize())) {
            const Ref<SlideCellView> taps = view->GetObject().template Add<SlideCellView>();
            taps->ClickHandler = [this, view](const PointerEvent& event, const std::any& shown) {
                // A copy: whoever is told may turn the page.
                const TM model = std::any_cast<const TM&>(shown);
                OnCellSelected(view, model, event);
                CellSelectedHandler(view, model, event);
            };
            cells.push_back({view, taps});
        }
        views.HideAll();
    }

    virtual void SetPage(int newPage) {
        page = newPage;
        RefreshPage();
    }
    // Turns the page. An Exception when there is none; the buttons don't get so far.
    virtual void NextPage() {
        if (!HasNextPage()) throw Exception("Next page not found");
        SetPageIndex(page + 1);
        RefreshPage();
    }
    virtual void PreviousPage() {
        if (!HasPreviousPage()) throw Exception("Previous page not found");
        SetPageIndex(page - 1);
        RefreshPage();
    }
    virtual bool HasNextPage() const { return HasModelsBehindPage(ContentSize()); }
    virtual bool HasPreviousPage() const { return page > 0; }
    virtual void RefreshPagination() { RefreshPagination(ContentSize()); }
    // Shows the dots and the count as if there were that many models.
    void RefreshPagination(int count) {
        _paginationLayout->Refresh(pageCellCount > 0 ? (count + pageCellCount - 1) / pageCellCount : 0, page);
        _itemsCounter->SetText(FormatText(LocalizedTexts::Inventory::ItemsCount(), count));
    }

    // Adds models without showing them; for pages that come later.
    void AppendContent(const std::vector<TM>& models) {
        content.insert(content.end(), models.begin(), models.end());
    }
    bool HasModelsBehindPage(int count) const {
        return pageCellCount > 0 && pageCellCount * (page + 1) < count;
    }
    int PageIndex() const { return page; }
    void SetPageIndex(int index) { page = index; }
    void UpdateButtons() {
        _nextButton->SetInteractable(HasNextPage());
        _previousButton->SetInteractable(HasPreviousPage());
    }

private:
    struct Cell {
        Ref<TV> view;
        Ref<SlideCellView> taps;
    };

    void UpdateEmptyView() {
        if (!_emptyView) return;
        if (content.empty()) _emptyView->SetText(EmptyText);
        _emptyView->SetVisible(content.empty());
    }

    Ref<GridLayout> _layoutGroup;
    Ref<TV> _cellTemplate;
    Ref<Text> _itemsCounter;
    Ref<Button> _nextButton;
    Ref<Button> _previousButton;
    Ref<PaginationLayout> _paginationLayout;
    Ref<TextView> _emptyView;

    std::unique_ptr<ViewPool<TV>> pool;
    // The cells in the order of the pool.
    std::vector<Cell> cells;
    std::vector<TM> content;
    int pageCellCount = 0;
    int page = 0;
};

}  // namespace game
