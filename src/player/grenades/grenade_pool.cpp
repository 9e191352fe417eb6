/*
 * Makes the pooled grenades from one inactive template per kind. LoadTemplates joins the body
 * prefab, the weapon's model and its sound and effect parameters, and Create clones that body and
 * gives the copy a controller. Both read the fields that Init stores. Return switches a grenade
 * off before the base pool takes it back.
 */
#include "player/grenades/grenade_pool.h"

#include "core/world/component_extensions.h"
#include "engine/animation/animator.h"
#include "player/grenades/grenade_effect_parameters.h"
#include "player/grenades/grenade_manager_settings.h"
#include "player/grenades/grenade_sound_parameters.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_lod_group.h"

namespace game {

void GrenadePool::Init(const Ref<GrenadeManagerSettings>& newSettings,
                       std::vector<Ref<GrenadeParameters>> newGrenades, const Ref<Object>& newParent) {
    if (!newSettings) throw ArgumentNullException("settings");
    // These fields are set before the base Init, because LoadTemplates and Create work from them.
    settings = newSettings;
    grenades = std::move(newGrenades);
    parent = newParent;
    KeyedObjectPool::Init(settings->PoolSize());
}

std::map<WeaponId, GrenadeTemplate> GrenadePool::LoadTemplates() {
    std::map<WeaponId, GrenadeTemplate> loaded;
    for (const Ref<GrenadeParameters>& grenade : grenades) {
        const WeaponId id = grenade->Id();
        // A missing asset and one of another type both end as null here, and the exception comes
        // before a body is cloned for this kind.
        auto* const sound =
            dynamic_cast<GrenadeSoundParameters*>(WeaponAssetNames::LoadWeaponSoundParameters(id).Get());
        if (!sound) throw Exception(FormatText("SoundParameters for {0} not found", id));

        const Ref<Object> body = settings->Prefab()->Clone(parent);
        body->SetActive(false);
        body->SetName(grenade->Name());
        const Ref<Object> model = WeaponAssetNames::LoadWeaponModel(id)->Clone(body);
        GetRequiredComponent<WeaponLodGroup>(*model)->Initialize(id);
        // Where a hand would hold it doesn't matter any more.
        model->SetLocalPosition({});
        model->FindOrAdd<Animator>()->SetStateMachine(settings->AnimatorController());
        loaded[id] = {grenade, Ref<GrenadeSoundParameters>(sound),
                      WeaponAssetNames::LoadEffect<GrenadeEffectParameters>(id), body};
    }
    return loaded;
}

GrenadePool::PooledInstance GrenadePool::Create(const WeaponId& id, GrenadeTemplate& grenade) {
    const Ref<Object> object = grenade.Body->Clone(parent);
    // The tests look grenades up by this name, for example "Grenade_GrenadeSmoke".
    object->SetName("Grenade_" + object->Name());
    // The copy has a model of its own, so the group is looked up in the copy and not in the
    // template.
    const Ref<WeaponLodGroup> model = object->FindInChildren<WeaponLodGroup>(true);
    model->Initialize(id);
    const Ref<DroppedGrenadeController> controller = object->Add<DroppedGrenadeController>();
    controller->OnPreInitialize(grenade.Parameters, grenade.SoundParameters, grenade.EffectParameters, model);
    return {controller, {id, model}};
}

void GrenadePool::Return(const Ref<DroppedGrenadeController>& grenade) {
    // The controller cleans up first, while its object hasn't been switched off here yet.
    grenade->OnReturnToPool();
    grenade->GetObject().SetActive(false);
    KeyedObjectPool::Return(grenade);
}

}  // namespace game
