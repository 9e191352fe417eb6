#pragma once

#include "market/filters/filter_view.h"
#include "market/filters/trade_filters.h"

namespace game {

// The groups of the filter screen, each with its buttons.

class InventoryTypeFilterItemView : public FilterItemView<InventoryTypeFilter> {
public:
    void Init(const Filter& filter) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    // A picture of the weapon.
    Ref<Image> _imageSprite;
};

class InventoryTypeFilterView : public FilterView<InventoryTypeFilter> {
public:
    void VisitFields(FieldVisitor& visit) override;

protected:
    Ref<FilterItemView<InventoryTypeFilter>> GetItemViewTemplate() const override { return _prefab; }

private:
    Ref<InventoryTypeFilterItemView> _prefab;
};

class SkinValueFilterItemView : public FilterItemView<SkinValueFilter> {};

class SkinValueFilterView : public FilterView<SkinValueFilter> {
public:
    void VisitFields(FieldVisitor& visit) override;

protected:
    Ref<FilterItemView<SkinValueFilter>> GetItemViewTemplate() const override { return _prefab; }

private:
    Ref<SkinValueFilterItemView> _prefab;
};

class CollectionFilterItemView : public FilterItemView<CollectionFilter> {
public:
    void Init(const Filter& filter) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _collectionImage;
};

class CollectionFilterView : public FilterView<CollectionFilter> {
public:
    void VisitFields(FieldVisitor& visit) override;

protected:
    Ref<FilterItemView<CollectionFilter>> GetItemViewTemplate() const override { return _prefab; }

private:
    Ref<CollectionFilterItemView> _prefab;
};

class InventoryCategoryFilterItemView : public FilterItemView<InventoryCategoryFilter> {};

class InventoryCategoryFilterView : public FilterView<InventoryCategoryFilter> {
public:
    void VisitFields(FieldVisitor& visit) override;

protected:
    Ref<FilterItemView<InventoryCategoryFilter>> GetItemViewTemplate() const override { return _itemView; }

private:
    Ref<InventoryCategoryFilterItemView> _itemView;
};

}  // namespace game
