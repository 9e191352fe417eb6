#include "player/effects/bullet_tracer.h"

#include <algorithm>

#include "core/world/component_extensions.h"
#include "engine/objects/loop.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "player/effects/bullet_trace_effect_params.h"

namespace game {

REGISTER_CLASS(BulletTracer);

// The most that a tracer's thickness has of its distance from the eye: about two pixels to each side.
static constexpr float ThicknessForEye = 0.002f;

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
    Resize();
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
    Resize();
    return true;
}

void BulletTracer::Resize() {
    Object& object = GetObject();
    const float way = DistanceFlown() / 100;
    const float length = scale.z * tracingScaleZ(way);
    float thickness = scale.x * tracingScaleXY(way);
    if (const Ref<Camera> camera = Camera::Main()) {
        // Where the streak comes nearest to the eye. It is a thin line there, too, and no beam across the picture.
        const Vector3 toEye = camera->GetObject().Position() - object.Position();
        const float along = std::clamp(Vector3::Dot(toEye, direction), -length, length);
        const float away = (toEye - direction * along).Length();
        thickness = std::min(thickness, away * ThicknessForEye);
    }
    object.SetLocalScale({thickness, thickness, length});
}

float BulletTracer::DistanceFlown() const {
    return Vector3::Distance(start, GetObject().Position());
}

}  // namespace game
