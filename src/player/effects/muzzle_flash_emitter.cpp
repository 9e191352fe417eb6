#include "player/effects/muzzle_flash_emitter.h"

#include <algorithm>
#include <cmath>

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "engine/physics/layers.h"
#include "engine/render/camera.h"

namespace game {

static constexpr MuzzleFlashType flashTypes[] = {MuzzleFlashType::PistolType1, MuzzleFlashType::SniperType1};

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
    for (const MuzzleFlashType type : flashTypes) {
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
    for (const MuzzleFlashType type : flashTypes) keys.insert(keys.end(), {{type, false}, {type, true}});
    return keys;
}

void MuzzleFlashEmitter::SetupInstance(const MuzzleFlashKey& key, ParticleSystem& instance) {
    instance.GetObject().SetName(ToText(key.Type) + (key.IsFps ? "Fps" : ""));
    if (!key.IsFps) return;
    for (const Ref<ParticleSystem>& system : instance.GetObject().FindAllInChildren<ParticleSystem>(true))
        system->GetObject().SetLayer(Layers::FirstPerson);
}

// How many times as large as the holder others see a flash, so that one notices who shoots.
static float EnlargementForOthers(const Object& muzzle) {
    const Ref<Camera> camera = Camera::Main();
    // A scope brings it near.
    const float distance =
        camera ? Vector3::Distance(muzzle.Position(), camera->GetObject().Position()) * camera->HalfHeight()
               : 0;
    return 1.6f * std::sqrt(std::max(distance / 4, 1.0f));
}

void MuzzleFlashEmitter::Emit(MuzzleFlashType type, Object& muzzle, bool isFps) {
    const float scale = muzzle.Scale().x * (isFps ? 1 : EnlargementForOthers(muzzle));
    SimpleEffectsEmitter::Emit({type, isFps}, muzzle.Position(), muzzle.Forward(), isFps, scale);
}

}  // namespace game
