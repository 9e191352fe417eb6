#pragma once

#include <any>
#include <memory>
#include <vector>

#include "core/texts/localized_texts.h"
#include "engine/text/format_text.h"
#include "engine/widgets/control.h"
#include "engine/widgets/layout_group.h"
#include "engine/widgets/text.h"
#include "items/cells/inventory_item_view.h"
#include "ui/lists/pagination_layout.h"
#include "ui/lists/view_pool.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// A tab that shows its items page by page, in as many cells as fit it. T is the tab itself, TV the class of
// its cells and TM that of its items; it says what there is, how a cell shows it, and what a tap does:
//
//     class CraftController
//         : public InventoryBaseTabController<CraftController, CraftItemView, CraftCandidate> { ... };
template <class T, class TV, class TM>
class InventoryBaseTabController : public TabController<T> {
public:
    void Init() override {
        if (this->IsInitialized()) return;
        TabController<T>::Init();
        const int columns = _layoutGroup->ColumnsFor(RectPlacement::Of(*_layoutGroup).Width());
        pool = std::make_unique<ViewPool<TV>>(_prefab, GetVisibleRowCount() * columns);
        BindPopupMenu(*pool);
        _nextButton->Clicked.Add(this, &InventoryBaseTabController::NextPage);
        _previousButton->Clicked.Add(this, &InventoryBaseTabController::PreviousPage);
        _paginationLayout->PaginationHandler = Action<int>(this, &InventoryBaseTabController::SetPage);
    }
    // Draws the page again, from the items that were there at the last refresh.
    void RefreshPage() {
        const int count = int(items.size()), size = PageSize();
        const int first = page * size, end = std::min(first + size, count);
        _paginationLayout->Refresh(size > 0 ? (count + size - 1) / size : 0, page);
        _itemsCounter->SetText(FormatText(LocalizedTexts::Inventory::ItemsCount(), count));
        pool->Reset();
        for (int i = first; i < end; ++i) SetItem(pool->Get(), items[i]);
        pool->HideUnused();
        _nextButton->SetInteractable(HasNextPage());
        _previousButton->SetInteractable(page > 0);
    }

    void VisitFields(FieldVisitor& visit) override {
        TabController<T>::VisitFields(visit);
        visit(FIELD(_layoutGroup));
        visit(FIELD(_prefab));
        visit(FIELD(_itemsCounter));
        visit(FIELD(_nextButton));
        visit(FIELD(_previousButton));
        visit(FIELD(_paginationLayout));
    }

protected:
    // How many rows fit the grid; what is left of its height goes above and below them.
    virtual int GetVisibleRowCount() {
        return _layoutGroup->FitLines(RectPlacement::Of(*_layoutGroup).Height());
    }
    virtual std::vector<TM> GetItems() = 0;
    // Makes all cells report their clicks.
    virtual void BindPopupMenu(ViewPool<TV>& cells) {
        for (const Ref<TV>& cell : cells.GetItems(cells.GetPoolSize())) {
            auto* view = dynamic_cast<InventoryItemView*>(cell.Get());
            if (!view) continue;
            view->ClickHandler = [this, cell](const PointerEvent& event, const std::any& model) {
                const TM* item = std::any_cast<TM>(&model);
                if (!item) throw InvalidCastException(cell->Describe() + " shows something else");
                // A copy: whoever is told may turn the page.
                OnItemClick(cell, TM(*item), event);
            };
        }
        cells.HideAll();
    }
    virtual void OnItemClick(const Ref<TV>& view, const TM& item, const PointerEvent& event) = 0;
    // Puts an item into a cell. Overrides also draw it.
    virtual void SetItem(const Ref<TV>& view, const TM& item) {
        if (auto* cell = dynamic_cast<InventoryItemView*>(view.Get())) cell->Model = item;
    }

    // Overrides of both call their base.
    void OnOpen() override {
        page = 0;
        RefreshItems();
    }
    void OnClose() override { pool->HideAll(); }

    // Asks for the items anew. Stays on its page, or on the last one that still has items.
    void RefreshItems() {
        items = GetItems();
        while (page > 0 && page * PageSize() >= int(items.size())) --page;
        RefreshPage();
    }
    const std::vector<TM>& Items() const { return items; }
    int PageSize() const { return pool->GetPoolSize(); }

private:
    bool HasNextPage() const { return PageSize() * (page + 1) < int(items.size()); }
    void SetPage(int index) {
        page = index;
        RefreshPage();
    }
    void NextPage() {
        if (!HasNextPage()) throw Exception("Next page not found");
        SetPage(page + 1);
    }
    void PreviousPage() {
        if (page == 0) throw Exception("Previous page not found");
        SetPage(page - 1);
    }

    Ref<GridLayout> _layoutGroup;
    Ref<TV> _prefab;
    Ref<Text> _itemsCounter;
    Ref<Button> _nextButton;
    Ref<Button> _previousButton;
    Ref<PaginationLayout> _paginationLayout;

    std::unique_ptr<ViewPool<TV>> pool;
    std::vector<TM> items;
    int page = 0;
};

}  // namespace game
