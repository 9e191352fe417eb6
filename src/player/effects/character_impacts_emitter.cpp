#include "player/effects/character_impacts_emitter.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "player/effects/character_impact_params.h"

namespace game {

void CharacterImpactsEmitter::Init() {
    parameters = ResourceLoader::Load<CharacterImpactParams>(ResourcePaths::CharacterImpactParamsPath);
    AbstractEffectsEmitter::Init(parameters->EffectDetails());
}

Ref<ParticleSystem> CharacterImpactsEmitter::GetTemplate(const int&) {
    return parameters->Particles();
}

}  // namespace game
