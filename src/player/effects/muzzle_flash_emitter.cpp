#include "player/effects/muzzle_flash_emitter.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "engine/physics/layers.h"

namespace game {

void MuzzleFlashEmitter::Init() {
    parameters = ResourceLoader::Load<MuzzleFlashParams>(ResourcePaths::MuzzleFlashParamsPath);
    if (Validate()) AbstractEffectsEmitter::Init(parameters->EffectDetails());
}

const MuzzleFlashParam* MuzzleFlashEmitter::FindParam(MuzzleFlashType type) const {
    const MuzzleFlashParam* last = nullptr;
    for (const MuzzleFlashParam& param : parameters->Params()) {
        if (param.Type() == type) last = &param;
    }
    return last;
}

bool MuzzleFlashEmitter::Validate() const {
    bool isValid = true;
    for (const MuzzleFlashType type : {MuzzleFlashType::PistolType1, MuzzleFlashType::SniperType1}) {
        const MuzzleFlashParam* param = FindParam(type);
        if (param && param->Particles()) continue;
        isValid = false;
        log.Error(param ? "MuzzleFlashParam.Particles for type " + ToText(type) + " is null"
                        : "MuzzleFlashParam not found for type " + ToText(type));
    }
    return isValid;
}

std::vector<MuzzleFlashKey> MuzzleFlashEmitter::GetKeys() {
    std::vector<MuzzleFlashKey> keys;
    for (const MuzzleFlashParam& param : parameters->Params()) {
        if (&param == FindParam(param.Type()))
            keys.insert(keys.end(), {{param.Type(), false}, {param.Type(), true}});
    }
    return keys;
}

void MuzzleFlashEmitter::SetupInstance(const MuzzleFlashKey& key, ParticleSystem& instance) {
    instance.GetObject().SetName(ToText(key.Type) + (key.IsFps ? "Fps" : ""));
    if (!key.IsFps) return;
    for (const Ref<ParticleSystem>& system : instance.GetObject().FindAllInChildren<ParticleSystem>(true))
        system->GetObject().SetLayer(Layers::FirstPerson);
}

void MuzzleFlashEmitter::Emit(MuzzleFlashType type, Object& muzzle, bool isFps) {
    SimpleEffectsEmitter::Emit({type, isFps}, muzzle.Position(), muzzle.Forward(), isFps);
}

}  // namespace game
