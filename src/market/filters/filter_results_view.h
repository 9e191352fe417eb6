#pragma once

#include "market/filters/filter_results_item_view.h"
#include "ui/lists/view_pool.h"

namespace game {

// The chosen filter values, a chip each. The view has a list of its own. Values beyond the last chip stay in
// the list unseen.
class FilterResultsView : public View {
public:
    // Called after the player has removed a value; the list is without it by then.
    Action<const MarketplaceFilterRef&> FilterRemovedHandler;

    // Called before the first change.
    void Init();
    void Add(const MarketplaceFilterRef& filter);
    // Removes a value. One that isn't there is no error.
    void Remove(const MarketplaceFilterRef& filter);
    void SetFilters(MarketplaceFilters values);
    const MarketplaceFilters& Filters() const { return filters; }

    void VisitFields(FieldVisitor& visit) override;

private:
    void Refresh();

    Ref<FilterResultsItemView> _prefab;
    int _poolSize = 20;

    MarketplaceFilters filters;
    std::unique_ptr<ViewPool<FilterResultsItemView>> pool;
};

}  // namespace game
