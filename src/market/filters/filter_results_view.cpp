#include "market/filters/filter_results_view.h"

namespace game {

REGISTER_CLASS(FilterResultsView);

void FilterResultsView::Init() {
    pool = std::make_unique<ViewPool<FilterResultsItemView>>(_prefab, _poolSize);
}

void FilterResultsView::Add(const MarketplaceFilterRef& filter) {
    filters.push_back(filter);
    Refresh();
}

void FilterResultsView::Remove(const MarketplaceFilterRef& filter) {
    const auto found = std::find(filters.begin(), filters.end(), filter);
    if (found != filters.end()) filters.erase(found);
    Refresh();
}

void FilterResultsView::SetFilters(MarketplaceFilters values) {
    filters = std::move(values);
    Refresh();
}

void FilterResultsView::Refresh() {
    pool->Reset();
    for (const MarketplaceFilterRef& filter : filters) {
        if (!pool->HasFree()) break;
        const Ref<FilterResultsItemView> chip = pool->Get();
        chip->SetFilter(*filter);
        chip->ClickHandler = [this, filter] {
            Remove(filter);
            FilterRemovedHandler(filter);
        };
    }
    pool->HideUnused();
}

void FilterResultsView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_prefab));
    visit(FIELD(_poolSize));
}

}  // namespace game
