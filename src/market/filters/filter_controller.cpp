#include "market/filters/filter_controller.h"

#include "player/weapons/weapon_asset_names.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(FilterController);

// A filter for each value, in this order.
template <class Filter, class Value>
static std::vector<std::shared_ptr<const Filter>> MakeFilters(const std::vector<Value>& values) {
    std::vector<std::shared_ptr<const Filter>> filters;
    for (const Value& value : values) filters.push_back(std::make_shared<const Filter>(value));
    return filters;
}

static auto GetInventoryTypeFilters() {
    // By their ids.
    std::vector<Ref<WeaponParameters>> weapons = WeaponAssetNames::GetBaseWeaponParameters();
    // The plain knife has no skins.
    std::erase_if(weapons,
                  [](const Ref<WeaponParameters>& weapon) { return weapon->Id() == WeaponId::Knife; });
    return MakeFilters<InventoryTypeFilter>(weapons);
}

static auto GetSkinValueFilters() {
    return MakeFilters<SkinValueFilter, SkinValue>({SkinValue::Common, SkinValue::Uncommon, SkinValue::Rare,
                                                    SkinValue::Epic, SkinValue::Legendary,
                                                    SkinValue::Arcane});
}

static auto GetCollectionFilters() {
    return MakeFilters<CollectionFilter, CollectionId>({CollectionId::Assistance, CollectionId::Nameless,
                                                        CollectionId::Origin, CollectionId::Furious,
                                                        CollectionId::Rival, CollectionId::Event2Years});
}

static auto GetInventoryCategoryFilters() {
    return MakeFilters<InventoryCategoryFilter, InventoryCategory>(
        {InventoryCategory::Default, InventoryCategory::StatTrack});
}

void FilterController::Init() {
    if (IsInitialized()) return;
    TabController::Init();
    _inventoryTypeFilterView->Init(GetInventoryTypeFilters());
    _skinValueFilterView->Init(GetSkinValueFilters());
    _collectionFilterView->Init(GetCollectionFilters());
    _categoryFilterView->Init(GetInventoryCategoryFilters());
    _filterResultsView->Init();
    _nameFilterView->Init();

    const Action<const MarketplaceFilterRef&, bool> changed(this,
                                                            &FilterController::OnFilterSelectionChanged);
    _inventoryTypeFilterView->SelectedHandler = changed;
    _skinValueFilterView->SelectedHandler = changed;
    _collectionFilterView->SelectedHandler = changed;
    _categoryFilterView->SelectedHandler = changed;
    _nameFilterView->NameFilterRemovedHandler = [changed](const MarketplaceFilterRef& filter) {
        changed(filter, false);
    };
    _nameFilterView->NameFilterAddedHandler = [changed](const MarketplaceFilterRef& filter) {
        changed(filter, true);
    };
    _filterResultsView->FilterRemovedHandler = {this, &FilterController::OnFilterRemoved};
    _closeButton->CloseHandler = {this, &FilterController::Close};
    _resetButton->Clicked.Add(this, &FilterController::OnResetClick);
    _applyButton->Clicked.Add(this, &FilterController::OnApplyClick);
}

void FilterController::Open(const MarketplaceFilters& chosen) {
    filters = chosen;
    Open();
}

void FilterController::OnFilterSelectionChanged(const MarketplaceFilterRef& filter, bool selected) {
    if (selected) {
        filters.push_back(filter);
        _filterResultsView->Add(filter);
    } else {
        std::erase(filters, filter);
        _filterResultsView->Remove(filter);
    }
}

void FilterController::OnFilterRemoved(const MarketplaceFilterRef& filter) {
    _inventoryTypeFilterView->Unselect(filter);
    _skinValueFilterView->Unselect(filter);
    _collectionFilterView->Unselect(filter);
    _categoryFilterView->Unselect(filter);
    std::erase(filters, filter);
}

void FilterController::ShowFilters() {
    _inventoryTypeFilterView->SetSelectedFilters(filters);
    _skinValueFilterView->SetSelectedFilters(filters);
    _collectionFilterView->SetSelectedFilters(filters);
    _categoryFilterView->SetSelectedFilters(filters);
    _filterResultsView->SetFilters(filters);
}

void FilterController::OnResetClick() {
    filters.clear();
    ShowFilters();
}

void FilterController::OnApplyClick() {
    ApplyHandler(filters);
    Close();
}

void FilterController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_inventoryTypeFilterView));
    visit(FIELD(_skinValueFilterView));
    visit(FIELD(_collectionFilterView));
    visit(FIELD(_categoryFilterView));
    visit(FIELD(_filterResultsView));
    visit(FIELD(_nameFilterView));
    visit(FIELD(_closeButton));
    visit(FIELD(_resetButton));
    visit(FIELD(_applyButton));
}

}  // namespace game
