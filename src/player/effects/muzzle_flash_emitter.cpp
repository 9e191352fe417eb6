#include "player/effects/muzzle_flash_emitter.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "engine/physics/layers.h"
#include "player/effects/muzzle_flash_params.h"

namespace game {

void MuzzleFlashEmitter::Init() {
    parameters = ResourceLoader::Load<MuzzleFlashParams>(ResourcePaths::MuzzleFlashParamsPath);
    for (const MuzzleFlashParam& param : parameters->Params()) templates[param.Type()] = param.Particles();
    if (Validate()) AbstractEffectsEmitter::Init(parameters->EffectDetails());
}

bool MuzzleFlashEmitter::Validate() const {
    bool isValid = true;
    for (const MuzzleFlashType type : {MuzzleFlashType::PistolType1, MuzzleFlashType::SniperType1}) {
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
    const bool isFps = kind % 2 != 0;
    const MuzzleFlashType type = std::next(templates.begin(), kind / 2)->first;
    instance.GetObject().SetName(ToText(type) + (isFps ? "Fps" : ""));
    if (!isFps) return;
    for (const Ref<ParticleSystem>& system : instance.GetObject().FindAllInChildren<ParticleSystem>(true))
        system->GetObject().SetLayer(Layers::FirstPerson);
}

void MuzzleFlashEmitter::Emit(MuzzleFlashType type, Object& muzzle, bool isFps) {
    const auto found = templates.find(type);
    const int kind = int(std::distance(templates.begin(), found)) * 2 + (isFps ? 1 : 0);
    SimpleEffectsEmitter::Emit(kind, muzzle.Position(), muzzle.Forward(), isFps);
}

}  // namespace game
