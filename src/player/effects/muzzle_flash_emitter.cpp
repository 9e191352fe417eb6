#include "player/effects/muzzle_flash_emitter.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "engine/physics/layers.h"
#include "player/effects/muzzle_flash_light.h"
#include "player/effects/muzzle_flash_params.h"

namespace game {

void MuzzleFlashEmitter::Init() {
    parameters = ResourceLoader::Load<MuzzleFlashParams>(ResourcePaths::MuzzleFlashParamsPath);
    for (const MuzzleFlashParam& param : parameters->Params()) templates[param.Type()] = param.Particles();
    if (Validate()) AbstractEffectsEmitter::Init(parameters->EffectDetails());
}

bool MuzzleFlashEmitter::Validate() const {
    bool isValid = true;
    for (const MuzzleFlashType type : {MuzzleFlashType::PistolType1, MuzzleFlashType::RifleType1,
                                       MuzzleFlashType::ShotgunType1, MuzzleFlashType::SniperType1}) {
        const auto found = templates.find(type);
        if (found != templates.end() && found->second) continue;
        isValid = false;
        log.Error(found == templates.end()
                      ? "MuzzleFlashParam not found for type " + ToText(type)
                      : "MuzzleFlashParam.Particles for type " + ToText(type) + " is null");
    }
    return isValid;
}

std::vector<Ref<ParticleSystem>> MuzzleFlashEmitter::GetTemplates() {
    std::vector<Ref<ParticleSystem>> all;
    for (const auto& [type, particles] : templates) all.insert(all.end(), 2, particles);
    return all;
}

void MuzzleFlashEmitter::SetupInstance(int kind, ParticleSystem& instance) {
    if (kind % 2 == 0) return;
    for (const Ref<ParticleSystem>& system : instance.GetObject().FindAllInChildren<ParticleSystem>(true))
        system->GetObject().SetLayer(Layers::FirstPerson);
}

void MuzzleFlashEmitter::Emit(MuzzleFlashType type, Object& muzzle, bool isFps) {
    const auto found = templates.find(type);
    const int kind = int(std::distance(templates.begin(), found)) * 2 + (isFps ? 1 : 0);
    // Components are called in the order in which they were enabled: flashes move when the hands have moved.
    SetEnabled(false);
    SetEnabled(true);
    const Ref<ParticleSystem> flash =
        SimpleEffectsEmitter::Emit(kind, muzzle.Position(), muzzle.Forward(), isFps);
    // It may have been taken from another gun that still burns.
    std::erase_if(burning, [&](const Burning& other) { return other.flash == flash; });
    if (flash) burning.push_back({flash, &muzzle});
    if (!isFps || PoolSize() == 0) return;
    if (!light) {
        light = Object::MakeWith<MuzzleFlashLight>("MuzzleFlashLight", &muzzle);
        light->Init(parameters->LightParams());
    }
    light->SetMuzzleTransform(&muzzle);
    light->Emit();
}

void MuzzleFlashEmitter::OnLateFrame() {
    std::erase_if(
        burning, [](const Burning& each) { return !each.flash || !each.muzzle || !each.flash->IsPlaying(); });
    for (const Burning& each : burning) {
        Object& flash = each.flash->GetObject();
        flash.SetPosition(each.muzzle->Position());
        flash.SetRotation(Quaternion::LookRotation(each.muzzle->Forward()));
    }
}

}  // namespace game
