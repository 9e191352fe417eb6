/*
 * Runs one cloud of smoke through its life. Init prepares the picture and the collider against
 * markers, and Play sets both at the cloud's place and age. OnFrame then sizes the cloud by its
 * progress and covers the view inside it, until Done switches it off.
 */
#include "player/grenades/smoke_effect_controller.h"

#include "engine/objects/loop.h"
#include "engine/physics/sphere_collider.h"
#include "engine/widgets/image.h"
#include "player/markers/marker_controls.h"

namespace game {

void SmokeEffectController::Init(GrenadeEffectEmitter& emitter, WeaponId weaponId,
                                 const Ref<GrenadeEffectParameters>& parameters) {
    GrenadeEffectController::Init(emitter, weaponId, parameters);
    EffectImage()->SetTexture(parameters->SmokeEffect().Texture());
    ignoreMarkersCollider = MarkerControls::Instance()->CreateIgnoreMarkersCollider();
}

void SmokeEffectController::Play(Vector3 where, const Ref<PlayerController>&, float age) {
    // With an age of 5 s and a duration of 20 s it starts at 0.25. Past 1 nothing is switched on.
    progress = age / Parameters().SmokeEffect().Duration();
    if (progress > 1) return;
    position = where;
    EffectImage()->SetEnabled(false);
    GetObject().SetActive(true);
    Object& sphere = ignoreMarkersCollider->GetObject();
    sphere.SetPosition(position);
    sphere.SetActive(true);
}

void SmokeEffectController::OnFrame() {
    const SmokeEffect& smoke = Parameters().SmokeEffect();
    const float radius = Parameters().Radius() * smoke.RadiusMultiplier()(progress);
    ignoreMarkersCollider->SetRadius(radius);
    const float distance = DistanceToCamera(position);
    // A radius of 0 counts as outside, which also keeps the division below from dividing by zero.
    const bool isInside = radius > 0 && distance <= radius;
    EffectImage()->SetEnabled(isInside);
    if (isInside) SetAlpha(EffectImage(), smoke.Curve()(distance / radius));
    progress += Time::UnscaledDelta() / smoke.Duration();
    if (progress > 1) Done();
}

void SmokeEffectController::Done() {
    GrenadeEffectController::Done();
    // Play switches the collider's object on separately, so it must be switched off separately
    // too.
    ignoreMarkersCollider->GetObject().SetActive(false);
}

}  // namespace game
