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
            if (HasItemView(filter)) selectedFilters.insert(filter);
        }
        for (const auto& [filter, view] : itemViews) view->SetSelected(selectedFilters.count(filter) > 0);
    }
    void Unselect(const MarketplaceFilterRef& filter) {
        if (!HasItemView(filter)) return;
        selectedFilters.erase(filter);
        itemViews.at(filter)->SetSelected(false);
    }
    const std::set<MarketplaceFilterRef>& SelectedFilters() const { return selectedFilters; }

protected:
    virtual Ref<FilterItemView<T>> GetItemViewTemplate() const = 0;

private:
    // Whether a value is one of this group's own objects.
    bool HasItemView(const MarketplaceFilterRef& filter) const { return itemViews.contains(filter); }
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
