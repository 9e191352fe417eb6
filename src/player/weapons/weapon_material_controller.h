#pragma once

#include "engine/objects/component.h"
#include "inventory/inventory_item_id.h"
#include "weapons/weapon_id.h"

namespace game {

class WeaponLodGroup;

// Draws the skin on a gun or another weapon (weapon skin, gun skin): UpdateMaterial dresses the model beside
// it at once when the WeaponMaterialManager has the material, else in the weapon's own look until that has
// been loaded.
class WeaponMaterialController : public Component {
public:
    // Called once, when the object is made.
    void PreInitialize(game::WeaponId id);
    // Called for each use. None is the weapon's own look.
    void Initialize(InventoryItemId skin) { skinId = skin; }
    void OnReturnToPool();

    // Called after the skin, the model's layer or the video settings have changed.
    void UpdateMaterial();
    // Called by the manager after each load. True when it was the one this weapon waited for.
    bool OnMaterialLoaded(InventoryItemId skin, int layer);

    game::WeaponId WeaponId() const { return weaponId; }
    InventoryItemId SkinId() const { return skinId; }
    const Ref<WeaponLodGroup>& LodGroup() const { return lodGroup; }

private:
    game::WeaponId weaponId{};
    InventoryItemId skinId = InventoryItemId::None;
    Ref<WeaponLodGroup> lodGroup;
};

}  // namespace game
