#pragma once

#include <deque>

#include "player/effects/abstract_effects_emitter.h"
#include "weapons/bullet_trace_type.h"

namespace game {

class BulletTraceCameraTrigger;
class BulletTraceEffectParams;
class BulletTracer;
class Camera;

// Bullet tracers: the streaks that bullets draw through the air, and the sound of those that pass close by.
class BulletTraceEmitter : public AbstractEffectsEmitter<BulletTraceEmitter> {
public:
    // Bullets are heard around this camera.
    void Init(const Ref<Camera>& camera);

    // Shows one bullet, from the muzzle to where it stopped. In third person it can be heard passing; teamEnemy is
    // what the gun's sound controller says (GetTeammateValue).
    void Emit(Vector3 tracerStart, Vector3 tracerEnd, BulletTraceType traceType, bool isThirdPerson,
              bool isCollimatorAiming, float teamEnemy);

    void OnFrame() override;

private:
    void CreatePool(int poolSize) override;
    void DestroyPool() override;

    Ref<BulletTraceEffectParams> parameters;
    std::vector<Ref<BulletTracer>> tracers;
    // Tracers that aren't in flight, the longest free first.
    std::deque<Ref<BulletTracer>> freeTracers;
    Ref<BulletTraceCameraTrigger> cameraTrigger;
};

}  // namespace game
