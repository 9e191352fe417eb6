#include "player/effects/bullet_trace_camera_trigger.h"

#include "engine/physics/capsule_collider.h"
#include "matchdata/sound_parameter_names.h"
#include "player/effects/bullet_trace_effect_params.h"
#include "player/occlusion/occlusion_control.h"

namespace game {

void BulletTraceCameraTrigger::Init(const TraceSoundParameters& parameters) {
    triggerCollider = Object::MakeWith<CapsuleCollider>("BulletTraceCameraTrigger", &GetObject());
    triggerCollider->GetObject().SetLayer(Layers::FlyBy);
    triggerCollider->SetRadius(parameters.TriggerRadius());
    triggerCollider->SetHeight(parameters.TriggerHeight());
    triggerCollider->SetTrigger(true);
    sound = SoundEventUtil::Find(parameters.SoundEvent());
    teamEnemyParameter = sound.ParameterIndex(SoundParameterNames::TeamEnemy);
}

void BulletTraceCameraTrigger::CheckCollision(Vector3 tracerStart, Vector3 tracerEnd, float teamEnemy) {
    if (!triggerCollider) throw Exception("BulletTraceCameraTrigger not initialized!");
    constexpr int mask = Layers::MaskOf(Layers::FlyBy);
    const std::optional<RayHit> entry = Physics::CastLine(tracerStart, tracerEnd, mask);
    if (!entry) return;
    // A bullet may also end inside.
    const std::optional<RayHit> exit = Physics::CastLine(tracerEnd, tracerStart, mask);
    const Vector3 middle = (entry->point + (exit ? exit->point : tracerEnd)) * 0.5f;
    if (OcclusionControl::Instance()->CheckVisibilityByRaycasting(middle))
        sound.PlayOnceAt({middle}, {{teamEnemyParameter, teamEnemy}});
}

}  // namespace game
