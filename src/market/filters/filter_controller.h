#pragma once

#include "market/filters/filter_groups.h"
#include "market/filters/filter_results_view.h"
#include "market/filters/name_filter_view.h"
#include "ui/close_button.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// Where the player chooses what the list of trades shows. Nothing counts until they apply it.
class FilterController : public TabController<FilterController> {
public:
    // Called with the chosen values in the order of choosing, before the screen closes.
    Action<const MarketplaceFilters&> ApplyHandler;

    void Init() override;
    using TabController::Open;
    // Opens the screen with these values.
    void Open(const MarketplaceFilters& chosen);
    bool IsFullScreen() const override { return true; }

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override { ShowFilters(); }
    void OnClose() override { filters.clear(); }

private:
    void OnFilterSelectionChanged(const MarketplaceFilterRef& filter, bool selected);
    void OnFilterRemoved(const MarketplaceFilterRef& filter);
    void OnResetClick();
    void OnApplyClick();
    void ShowFilters();

    Ref<InventoryTypeFilterView> _inventoryTypeFilterView;
    Ref<SkinValueFilterView> _skinValueFilterView;
    Ref<CollectionFilterView> _collectionFilterView;
    Ref<InventoryCategoryFilterView> _categoryFilterView;
    Ref<FilterResultsView> _filterResultsView;
    Ref<NameFilterView> _nameFilterView;
    Ref<CloseButton> _closeButton;
    Ref<Button> _resetButton;
    Ref<Button> _applyButton;

    MarketplaceFilters filters;
};

}  // namespace game
