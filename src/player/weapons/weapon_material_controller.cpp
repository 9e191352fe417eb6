#include "player/weapons/weapon_material_controller.h"

#include "core/world/component_extensions.h"
#include "player/weapons/weapon_lod_group.h"
#include "player/weapons/weapon_material_manager.h"

namespace game {

REGISTER_CLASS(WeaponMaterialController);

void WeaponMaterialController::PreInitialize(game::WeaponId id) {
    weaponId = id;
    lodGroup = GetRequiredComponent<WeaponLodGroup>(*this);
}

void WeaponMaterialController::OnReturnToPool() {
    WeaponMaterialManager::Instance()->RemoveListener(Ref<WeaponMaterialController>(this));
}

void WeaponMaterialController::UpdateMaterial() {
    WeaponMaterialManager& manager = *WeaponMaterialManager::Instance();
    if (manager.HasMaterial(*this)) return manager.SetMaterial(*this);
    manager.SetDefaultMaterial(*this);
    manager.AddListener(Ref<WeaponMaterialController>(this));
    manager.LoadMaterialAsync(*this);
}

bool WeaponMaterialController::OnMaterialLoaded(InventoryItemId skin, int layer) {
    if (skin != skinId || layer != lodGroup->CurrentLayerIndex()) return false;
    WeaponMaterialManager::Instance()->SetMaterial(*this);
    return true;
}

}  // namespace game
