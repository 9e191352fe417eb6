#pragma once

#include "engine/objects/component.h"
#include "inventory/inventory_item_id.h"
#include "weapons/weapon_id.h"

namespace game {

class WeaponLodGroup;

// Dresses the weapon's model beside it in its skin: at once when the WeaponMaterialManager has the material,
// else in the weapon's own look until it has been loaded.
class WeaponMaterialController : public Component {
public:
    // Once, with the object.
    void PreInitialize(game::WeaponId id);
    // For each use. None is the weapon's own look.
    void Initialize(InventoryItemId skin) { skinId = skin; }
    void OnReturnToPool();

    // After the skin, the model's layer or the video settings have changed.
    void UpdateMaterial();
    // Told by the manager after each load. True when it was the one this weapon waited for.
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
