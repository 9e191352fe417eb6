#pragma once

#include <map>
#include <set>

#include "market/filters/filter_item_view.h"
#include "ui/lists/view_pool.h"

namespace game {

// A group of filter values of one class, any number of which can be on. It knows only the objects that it was
// given: another one of the same value means nothing to it.
template <class T>
class FilterView : public View {
public:
    using Filter = std::shared_ptr<const T>;

    // Called after the player has pressed a value.
    Action<const MarketplaceFilterRef&, bool> SelectedHandler;

    // Makes a button for each value, in this order. Called once.
    virtual void Init(const std::vector<Filter>& filters) {
        ViewPool<FilterItemView<T>> pool(GetItemViewTemplate(), int(filters.size()));
        for (const Filter& filter : filters) {
            const Ref<FilterItemView<T>> view = pool.Get();
            view->Init(filter);
            view->StateChangedHandler = {this, &FilterView::OnItemStateChanged};
            itemViews[filter] = view;
        }
    }

    // Select values without telling anybody, and pass over what isn't theirs.
    void SetSelectedFilters(const MarketplaceFilters& filters) {
        selectedFilters.clear();
        for (const MarketplaceFilterRef& filter : filters) {
            if (itemViews.count(filter)) selectedFilters.insert(filter);
        }
        for (const auto& [filter, view] : itemViews) view->SetSelected(selectedFilters.count(filter) > 0);
    }
    void Unselect(const MarketplaceFilterRef& filter) {
        const auto found = itemViews.find(filter);
        if (found == itemViews.end()) return;
        selectedFilters.erase(filter);
        found->second->SetSelected(false);
    }
    const std::set<MarketplaceFilterRef>& SelectedFilters() const { return selectedFilters; }

protected:
    virtual Ref<FilterItemView<T>> GetItemViewTemplate() const = 0;

private:
    void OnItemStateChanged(bool selected, const Filter& filter) {
        if (selected) {
            selectedFilters.insert(filter);
        } else {
            selectedFilters.erase(filter);
        }
        SelectedHandler(filter, selected);
    }

    std::map<MarketplaceFilterRef, Ref<FilterItemView<T>>> itemViews;
    std::set<MarketplaceFilterRef> selectedFilters;
};

}  // namespace game
