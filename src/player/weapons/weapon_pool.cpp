#include "player/weapons/weapon_pool.h"

#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"
#include "player/weapon_snapshot_factory.h"
#include "player/weapons/weapon_animation_parameters.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_lod_group.h"
#include "player/weapons/weapon_sound_parameters.h"
#include "weapons/weapon_parameters.h"

namespace game {

WeaponPool::WeaponPool(std::vector<Ref<WeaponParameters>> weapons, int capacity, const Ref<Object>& parent)
    : weapons(std::move(weapons)), parent(parent) {
    if (!parent) throw ArgumentNullException("parent");
    Init(capacity);
}

std::map<WeaponId, WeaponTemplate> WeaponPool::LoadTemplates() {
    std::map<WeaponId, WeaponTemplate> loaded;
    for (const Ref<WeaponParameters>& weapon : weapons) {
        const WeaponId id = weapon->Id();
        const Ref<Object> model = WeaponAssetNames::LoadWeaponModel(id)->Clone(parent);
        GetRequiredComponent<WeaponLodGroup>(*model)->Initialize(id);
        model->SetActive(false);
        const Ref<WeaponSoundParameters> sound = WeaponAssetNames::LoadWeaponSoundParameters(id);
        if (sound->HitSoundsEnabled()) customHitSounds[id] = sound;
        if (!sound->ImpactSound().empty()) customImpactSounds[id] = sound;
        loaded[id] = {id, {weapon, WeaponAssetNames::LoadWeaponAnimationParameters(id), sound}, model};
    }
    return loaded;
}

WeaponPool::PooledInstance WeaponPool::Create(const WeaponId& id, WeaponTemplate& weapon) {
    const Ref<Object> object = weapon.Model->Clone(parent);
    object->SetActive(true);
    GetRequiredComponent<WeaponLodGroup>(*object)->Initialize(id);
    const ClassInfo& type = WeaponSnapshotFactory::GetControllerType(*weapon.Assets.WeaponParameters);
    const Ref<WeaponController> controller(&dynamic_cast<WeaponController&>(*object->Add(type)));
    try {
        controller->PreInitialize(weapon.Assets);
    } catch (const std::exception& failure) {
        throw Exception("Can't create " + ToText(id) + ": " + failure.what());
    }
    controller->SetActive(false);
    return {controller, {}};
}

void WeaponPool::Return(const Ref<WeaponController>& weapon) {
    LoggerOf<WeaponPool>().Info("ReturnToPool " + ToText(weapon->WeaponId()));
    weapon->OnReturnToPool();
    weapon->SetActive(false);
    weapon->GetObject().SetParent(parent);
    KeyedObjectPool::Return(weapon);
}

const WeaponAssets& WeaponPool::GetAssets(WeaponId id) const {
    const auto found = templates.find(id);
    if (found == templates.end()) throw KeyNotFoundException("No weapon " + ToText(id) + " in this match");
    return found->second.Assets;
}

void WeaponPool::ReloadLods() {
    for (const auto& [id, weapon] : templates) {
        GetRequiredComponent<WeaponLodGroup>(*weapon.Model)->ReloadLods();
    }
    for (const Ref<WeaponController>& weapon : GetAllInstances()) weapon->LodGroup()->ReloadLods();
}

}  // namespace game
