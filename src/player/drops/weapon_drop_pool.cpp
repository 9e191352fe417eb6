#include "player/drops/weapon_drop_pool.h"

#include "core/world/component_extensions.h"
#include "player/drops/weapon_drop_parameters.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_lod_group.h"
#include "weapons/weapon_parameters.h"

namespace game {

WeaponDropPool::WeaponDropPool(std::vector<Ref<WeaponParameters>> weapons, int countPerKind,
                               const Ref<WeaponDropParameters>& parameters, const Ref<Object>& parent)
    : weapons(std::move(weapons)), parameters(parameters), parent(parent) {
    Init(countPerKind);
}

std::map<WeaponId, WeaponDropTemplate> WeaponDropPool::LoadTemplates() {
    std::map<WeaponId, WeaponDropTemplate> loaded;
    for (const Ref<WeaponParameters>& weapon : weapons) {
        const Ref<Object> model = WeaponAssetNames::LoadWeaponModel(weapon->Id())->Clone(parent);
        GetRequiredComponent<WeaponLodGroup>(*model)->Initialize(weapon->Id());
        model->SetActive(false);
        loaded[weapon->Id()] = {weapon, model};
    }
    return loaded;
}

WeaponDropPool::PooledInstance WeaponDropPool::Create(const WeaponId& id, WeaponDropTemplate& weapon) {
    const Ref<Object> object = weapon.Model->Clone(parent);
    object->SetName("Dropped_" + object->Name());
    GetRequiredComponent<WeaponLodGroup>(*object)->Initialize(id);
    const Ref<WeaponDropController> controller = object->Add<WeaponDropController>();
    controller->PreInitialize(weapon.WeaponParameters, *parameters);
    return {controller, {}};
}

void WeaponDropPool::Return(const Ref<WeaponDropController>& weapon) {
    weapon->OnReturnToPool();
    weapon->GetObject().SetActive(false);
    KeyedObjectPool::Return(weapon);
}

}  // namespace game
