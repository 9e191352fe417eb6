#include "player/effects/effects_emitters.h"

#include "player/effects/bullet_trace_emitter.h"
#include "player/effects/character_impacts_emitter.h"
#include "player/effects/muzzle_flash_emitter.h"
#include "player/effects/surface_impacts_emitter.h"

namespace game {

void EffectsEmitters::Init(const Ref<Camera>& camera) {
    SurfaceImpactsEmitter::Instance()->Init();
    CharacterImpactsEmitter::Instance()->Init();
    MuzzleFlashEmitter::Instance()->Init();
    BulletTraceEmitter::Instance()->Init(camera);
}

}  // namespace game
