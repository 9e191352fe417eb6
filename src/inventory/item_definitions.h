#pragma once

#include "engine/assets/asset.h"
#include "engine/graphics/sprite.h"
#include "inventory/collection_id.h"
#include "inventory/inventory_item_id.h"
#include "weapons/weapon_id.h"

namespace game {

// What the client itself knows of a kind of item; names, prices and rarities come from the back end. The
// asset's name is part of the paths of its pictures and materials (SkinResourcePaths).
class InventoryItemDefinition : public Asset {
public:
    // The number at the back end, which need not have a name here.
    InventoryItemId Id() const { return _id; }
    int32_t NumId() const { return int32_t(_id); }

    void VisitFields(FieldVisitor& visit) override;

private:
    InventoryItemId _id = InventoryItemId::None;
};

// A medal, shown as a badge.
class BadgeDefinition : public InventoryItemDefinition {
public:
    const Ref<game::Sprite>& Sprite() const { return _sprite; }
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<game::Sprite> _sprite;
};

// A case or a box.
class CaseDefinition : public InventoryItemDefinition {
public:
    bool IsBox() const { return NumId() > 399; }
    const Ref<Sprite>& CollectionEmblem() const { return _collectionEmblem; }
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Sprite> _collectionEmblem;
};

class GiftDefinition : public InventoryItemDefinition {
public:
    const Ref<Sprite>& Icon() const { return _icon; }
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Sprite> _icon;
};

class StickerDefinition : public InventoryItemDefinition {
public:
    const Ref<Sprite>& Icon() const { return _icon; }
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Sprite> _icon;
};

class StickerPackDefinition : public InventoryItemDefinition {};

class SkinDefinition : public InventoryItemDefinition {
public:
    game::WeaponId WeaponId() const { return _weaponId; }
    // The skin whose pictures and materials it shows.
    virtual const SkinDefinition& Look() const { return *this; }
    void VisitFields(FieldVisitor& visit) override;

private:
    game::WeaponId _weaponId{};
};

// A skin that counts kills. It looks like the one without.
class StatTrackSkinDefinition : public SkinDefinition {
public:
    const SkinDefinition& Look() const override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<SkinDefinition> _skinDefinition;
};

class CollectionDefinition : public Asset {
public:
    game::CollectionId CollectionId() const { return _collectionId; }
    const std::string& DisplayName() const { return _displayName; }
    const Ref<Sprite>& Image() const { return _image; }
    void VisitFields(FieldVisitor& visit) override;

private:
    game::CollectionId _collectionId = game::CollectionId::None;
    std::string _displayName;
    Ref<Sprite> _image;
};

// All item definitions, of every class.
class InventoryCache : public Asset {
public:
    const std::vector<Ref<InventoryItemDefinition>>& Definitions() const { return _definitions; }
    void VisitFields(FieldVisitor& visit) override;

private:
    std::vector<Ref<InventoryItemDefinition>> _definitions;
};

}  // namespace game
