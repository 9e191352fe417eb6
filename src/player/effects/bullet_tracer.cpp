#include "player/effects/bullet_tracer.h"

#include "core/world/component_extensions.h"
#include "engine/objects/loop.h"
#include "engine/render/mesh_renderer.h"
#include "player/effects/bullet_trace_effect_params.h"

namespace game {

REGISTER_CLASS(BulletTracer);

void BulletTracer::Init(const Ref<BulletTraceEffectParams>& value) {
    parameters = value;
    renderer = GetRequiredComponent<MeshRenderer>(*this);
    Hide();
}

bool BulletTracer::Show(Vector3 tracerStart, Vector3 tracerEnd, BulletTraceType traceType, bool isThirdPerson,
                        bool isCollimatorAiming) {
    const BulletTraceEffectParams& from = *parameters;
    const TracerParams gun = from.GetTracerParams(traceType);
    const TracerView& view = isThirdPerson ? from.ThirdPerson : from.FirstPerson;
    float thickness = gun.ScaleXYMult * view.ScaleXY;
    float length = gun.ScaleZMult * view.ScaleZ;
    speed = gun.SpeedMult * view.Speed;
    const float offset = gun.OffsetMult * view.Offset;
    tracingScaleXY = view.TracingScaleXY;
    tracingScaleZ = view.TracingScaleZ;
    if (isCollimatorAiming && !isThirdPerson) {
        thickness *= from.collimatorXYMult;
        length *= from.collimatorZMult;
        speed *= from.collimatorSpeedMult;
    }

    Hide();
    start = tracerStart;
    distance = Vector3::Distance(tracerStart, tracerEnd);
    direction = (tracerEnd - tracerStart).Normalized();
    // A way without a length would never end.
    if (offset > distance || direction == Vector3::Zero) return false;
    scale = {thickness, thickness, length};
    Object& object = GetObject();
    object.SetPosition(start + direction * offset);
    object.SetRotation(Quaternion::LookRotation(direction));
    object.SetLocalScale(scale);
    isFlying = true;
    renderer->SetEnabled(true);
    return true;
}

void BulletTracer::Hide() {
    isFlying = false;
    renderer->SetEnabled(false);
}

bool BulletTracer::Fly() {
    if (DistanceFlown() > distance) return false;
    Object& object = GetObject();
    object.SetPosition(object.Position() + direction * (speed * Time::Delta() * 0.5f));
    const float way = DistanceFlown() / 100;
    const float thickness = tracingScaleXY(way);
    object.SetLocalScale(scale * Vector3{thickness, thickness, tracingScaleZ(way)});
    return true;
}

float BulletTracer::DistanceFlown() const {
    return Vector3::Distance(start, GetObject().Position());
}

}  // namespace game
