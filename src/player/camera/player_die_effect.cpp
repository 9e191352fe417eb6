#include "player/camera/player_die_effect.h"

#include <cmath>

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "engine/maths/maths.h"
#include "engine/objects/loop.h"
#include "player/biped_map.h"
#include "player/camera/free_view.h"

namespace game {

void PlayerDieEffectParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(InitialOffset));
    visit(FIELD(YAxisProjectionCurve));
    visit(FIELD(DistancingCurve));
    visit(FIELD(XAxisRotationCurve));
    visit(FIELD(EffectDuration));
    visit(FIELD(AnimatorController));
}

// Metres above the hip of the fallen.
static constexpr float bodyHeight = 0.3f;

// How much of the way to the fallen the camera goes in a second.
static constexpr float followRate = 25;

void PlayerDieEffect::OnCreate() {
    CameraEffect::OnCreate();
    parameters =
        ResourceLoader::Load<PlayerDieEffectParameters>(ResourcePaths::PlayerDieEffectParametersPath);
    pivot = Object::Make("PlayerDieEffectHelper");
}

Routine PlayerDieEffect::PlayEffect(Ref<BipedMap> character, Ref<Object> killerTransform) {
    if (!character) throw ArgumentNullException("character");
    if (!killerTransform) throw ArgumentNullException("killerTransform");
    Object& camera = GetObject();
    const Ref<Object> hip = character->Hip;
    Vector3 away = hip->Position() - killerTransform->Position();
    away.y = 0;
    away = away.Normalized();
    camera.SetParent(pivot);
    camera.SetLocalPosition({});
    if (away != Vector3::Zero) pivot->SetRotation(Quaternion::LookRotation(-away));
    pivot->SetPosition(hip->Position() + pivot->DirectionToWorld(parameters->InitialOffset));

    const float start = Time::Now();
    Vector3 followed = hip->Position();
    for (float elapsed = 0; elapsed < parameters->EffectDuration; elapsed = Time::Now() - start) {
        const float part = elapsed / parameters->EffectDuration;
        if (hip)
            followed = Vector3::Lerp(followed, hip->Position(), 1 - std::exp(-followRate * Time::Delta()));
        camera.SetLocalAngles({parameters->XAxisRotationCurve(part), 0, 0});
        // Up before it goes back: where a wall is behind the fallen it would end in their body.
        const Vector3 above =
            FreeView::StopBeforeWall(followed + Vector3::Up * bodyHeight,
                                     followed + Vector3::Up * parameters->YAxisProjectionCurve(part));
        pivot->SetPosition(FreeView::StopBeforeWall(above, above + away * parameters->DistancingCurve(part)));
        co_yield nullptr;
    }
}

REGISTER_CLASS(PlayerDieEffectParameters);
REGISTER_CLASS(PlayerDieEffect);

}  // namespace game
