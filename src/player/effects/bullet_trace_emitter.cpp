#include "player/effects/bullet_trace_emitter.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "core/world/component_extensions.h"
#include "engine/render/camera.h"
#include "player/effects/bullet_trace_camera_trigger.h"
#include "player/effects/bullet_trace_effect_params.h"
#include "player/effects/bullet_tracer.h"

namespace game {

void BulletTraceEmitter::Init(const Ref<Camera>& camera) {
    parameters = ResourceLoader::Load<BulletTraceEffectParams>(ResourcePaths::BulletTraceParamsPath);
    cameraTrigger = camera->GetObject().Add<BulletTraceCameraTrigger>();
    cameraTrigger->Init(parameters->SoundParameters());
    AbstractEffectsEmitter::Init(parameters->EffectDetails());
}

void BulletTraceEmitter::CreatePool(int poolSize) {
    for (int i = 0; i < poolSize; ++i) {
        const Ref<Object> made = parameters->Prefab()->Clone(&GetObject());
        tracers.push_back(GetRequiredComponent<BulletTracer>(*made));
        tracers.back()->Init(parameters);
        freeTracers.push_back(tracers.back());
    }
}

void BulletTraceEmitter::DestroyPool() {
    for (const Ref<BulletTracer>& tracer : tracers) Object::Destroy(Ref<Object>(&tracer->GetObject()));
    tracers.clear();
    freeTracers.clear();
}

void BulletTraceEmitter::Emit(Vector3 tracerStart, Vector3 tracerEnd, BulletTraceType traceType,
                              bool isThirdPerson, bool isCollimatorAiming, float teamEnemy) {
    if (tracers.empty()) return;
    Ref<BulletTracer> tracer = tracers.front();
    if (!freeTracers.empty()) {
        tracer = freeTracers.front();
        freeTracers.pop_front();
    }
    if (!tracer->Show(tracerStart, tracerEnd, traceType, isThirdPerson, isCollimatorAiming))
        freeTracers.push_back(tracer);
    if (isThirdPerson) cameraTrigger->CheckCollision(tracerStart, tracerEnd, teamEnemy);
}

void BulletTraceEmitter::OnFrame() {
    for (const Ref<BulletTracer>& tracer : tracers) {
        if (!tracer->IsFlying() || tracer->Fly()) continue;
        tracer->Hide();
        freeTracers.push_back(tracer);
    }
}

}  // namespace game
