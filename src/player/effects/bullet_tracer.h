#pragma once

#include "engine/maths/curve.h"
#include "engine/objects/component.h"
#include "weapons/bullet_trace_type.h"

namespace game {

class BulletTraceEffectParams;
class MeshRenderer;

// A tracer: the streak that flies the way of one bullet. The BulletTraceEmitter keeps it.
class BulletTracer : public Component {
public:
    void Init(const Ref<BulletTraceEffectParams>& parameters);

    // Starts the tracer, wherever it was. False when the way is too short to be seen.
    bool Show(Vector3 tracerStart, Vector3 tracerEnd, BulletTraceType traceType, bool isThirdPerson,
              bool isCollimatorAiming);
    void Hide();
    // Moves the tracer by one frame. False when it has come to its end; it is drawn once beyond it.
    bool Fly();
    bool IsFlying() const { return isFlying; }

private:
    float DistanceFlown() const;

    Ref<BulletTraceEffectParams> parameters;
    Ref<MeshRenderer> renderer;
    Vector3 start;
    Vector3 direction;
    float distance = 0;
    float speed = 0;
    Vector3 scale;
    Curve tracingScaleXY;
    Curve tracingScaleZ;
    bool isFlying = false;
};

}  // namespace game
