/*
 * Registers the item asset classes and passes their fields to a visitor. An item class visits its
 * base first, so the id comes before its own fields. StickerPackDefinition adds no fields and uses
 * the inherited visit.
 */
#include "inventory/item_definitions.h"

namespace game {

REGISTER_CLASS(BadgeDefinition);
REGISTER_CLASS(CaseDefinition);
REGISTER_CLASS(GiftDefinition);
REGISTER_CLASS(StickerDefinition);
REGISTER_CLASS(StickerPackDefinition);
REGISTER_CLASS(SkinDefinition);
REGISTER_CLASS(StatTrackSkinDefinition);
REGISTER_CLASS(CollectionDefinition);
REGISTER_CLASS(InventoryCache);

void InventoryItemDefinition::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_id));
}

void BadgeDefinition::VisitFields(FieldVisitor& visit) {
    InventoryItemDefinition::VisitFields(visit);
    visit(FIELD(_sprite));
}

void CaseDefinition::VisitFields(FieldVisitor& visit) {
    InventoryItemDefinition::VisitFields(visit);
    visit(FIELD(_collectionEmblem));
}

void GiftDefinition::VisitFields(FieldVisitor& visit) {
    InventoryItemDefinition::VisitFields(visit);
    visit(FIELD(_icon));
}

void StickerDefinition::VisitFields(FieldVisitor& visit) {
    InventoryItemDefinition::VisitFields(visit);
    visit(FIELD(_icon));
}

void SkinDefinition::VisitFields(FieldVisitor& visit) {
    InventoryItemDefinition::VisitFields(visit);
    visit(FIELD(_weaponId));
}

const SkinDefinition& StatTrackSkinDefinition::Look() const {
    // Follows one link only: the linked skin is returned itself, without asking for its own Look.
    // With no link, this skin shows its own pictures.
    if (_skinDefinition) return *_skinDefinition;
    return *this;
}

void StatTrackSkinDefinition::VisitFields(FieldVisitor& visit) {
    // The base brings in the id and the weapon, which come before the link.
    SkinDefinition::VisitFields(visit);
    visit(FIELD(_skinDefinition));
}

// There is no base call for an id here, as a collection is an Asset but not an item.
void CollectionDefinition::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_collectionId));
    visit(FIELD(_displayName));
    visit(FIELD(_image));
}

void InventoryCache::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_definitions));
}

}  // namespace game
