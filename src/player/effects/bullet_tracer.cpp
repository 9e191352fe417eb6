#include "player/effects/bullet_tracer.h"

#include <algorithm>

#include "core/world/component_extensions.h"
#include "engine/objects/loop.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "player/effects/bullet_trace_effect_params.h"

namespace game {

REGISTER_CLASS(BulletTracer);

// How thick a tracer is: in metres against its gun's, and what it has of its distance from the eye. Thinner lines
// would break into dots, thicker ones be beams across the picture. A thousandth is about a pixel to each side.
struct Thickness {
    float share;
    float leastForEye;
    float mostForEye;
};
static constexpr Thickness Usual{1, 0.0009f, 0.002f};
static constexpr Thickness Bright{3, 0.0022f, 0.012f};
static constexpr float BrightLength = 4.0f;

void BulletTracer::Init(const Ref<BulletTraceEffectParams>& value) {
    parameters = value;
    renderer = GetRequiredComponent<MeshRenderer>(*this);
    Hide();
}

bool BulletTracer::Show(Vector3 tracerStart, Vector3 tracerEnd, BulletTraceType traceType, bool isThirdPerson,
                        bool isCollimatorAiming, bool bright) {
    isBright = bright;
    const BulletTraceEffectParams& from = *parameters;
    const TracerParams gun = from.GetTracerParams(traceType);
    const TracerView& view = isThirdPerson ? from.ThirdPerson : from.FirstPerson;
    float thickness = gun.ScaleXYMult * view.ScaleXY;
    float length = gun.ScaleZMult * view.ScaleZ * (isBright ? BrightLength : 1);
    speed = gun.SpeedMult * view.Speed;
    tracingScaleXY = view.TracingScaleXY;
    tracingScaleZ = view.TracingScaleZ;
    if (isCollimatorAiming && !isThirdPerson) {
        thickness *= from.collimatorXYMult;
        length *= from.collimatorZMult;
        speed *= from.collimatorSpeedMult;
    }

    // A bright one begins at the muzzle.
    const float offset = isBright ? length * tracingScaleZ(0) : gun.OffsetMult * view.Offset;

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
    const Thickness& kind = isBright ? Bright : Usual;
    float thickness = scale.x * tracingScaleXY(way) * kind.share;
    if (const Ref<Camera> camera = Camera::Main()) {
        // Where the streak comes nearest to the eye.
        const Vector3 toEye = camera->GetObject().Position() - object.Position();
        const float along = std::clamp(Vector3::Dot(toEye, direction), -length, length);
        const float away = (toEye - direction * along).Length();
        thickness = std::clamp(thickness, away * kind.leastForEye, away * kind.mostForEye);
    }
    object.SetLocalScale({thickness, thickness, length});
}

float BulletTracer::DistanceFlown() const {
    return Vector3::Distance(start, GetObject().Position());
}

}  // namespace game
