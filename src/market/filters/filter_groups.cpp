#include "market/filters/filter_groups.h"

#include "inventory/item_definitions.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(InventoryTypeFilterItemView);
REGISTER_CLASS(InventoryTypeFilterView);
REGISTER_CLASS(SkinValueFilterItemView);
REGISTER_CLASS(SkinValueFilterView);
REGISTER_CLASS(CollectionFilterItemView);
REGISTER_CLASS(CollectionFilterView);
REGISTER_CLASS(InventoryCategoryFilterItemView);
REGISTER_CLASS(InventoryCategoryFilterView);

void InventoryTypeFilterItemView::Init(const Filter& filter) {
    FilterItemView::Init(filter);
    _imageSprite->SetSprite(filter->WeaponParameters()->Sprites().Icon());
}

void InventoryTypeFilterItemView::VisitFields(FieldVisitor& visit) {
    FilterItemView::VisitFields(visit);
    visit(FIELD(_imageSprite));
}

void InventoryTypeFilterView::VisitFields(FieldVisitor& visit) {
    FilterView::VisitFields(visit);
    visit(FIELD(_prefab));
}

void SkinValueFilterView::VisitFields(FieldVisitor& visit) {
    FilterView::VisitFields(visit);
    visit(FIELD(_prefab));
}

void CollectionFilterItemView::Init(const Filter& filter) {
    FilterItemView::Init(filter);
    const Ref<CollectionDefinition> collection = filter->GetCollectionDefinition();
    _collectionImage->SetEnabled(bool(collection));
    if (collection) _collectionImage->SetSprite(collection->Image());
}

void CollectionFilterItemView::VisitFields(FieldVisitor& visit) {
    FilterItemView::VisitFields(visit);
    visit(FIELD(_collectionImage));
}

void CollectionFilterView::VisitFields(FieldVisitor& visit) {
    FilterView::VisitFields(visit);
    visit(FIELD(_prefab));
}

void InventoryCategoryFilterView::VisitFields(FieldVisitor& visit) {
    FilterView::VisitFields(visit);
    visit(FIELD(_itemView));
}

}  // namespace game
