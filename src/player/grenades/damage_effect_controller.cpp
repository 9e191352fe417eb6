#include "player/grenades/damage_effect_controller.h"

#include "engine/objects/loop.h"
#include "engine/widgets/image.h"

namespace game {

void DamageEffectController::Init(GrenadeEffectEmitter& emitter, WeaponId weaponId,
                                  const Ref<GrenadeEffectParameters>& parameters) {
    GrenadeEffectController::Init(emitter, weaponId, parameters);
    EffectImage()->SetTexture(parameters->DamageEffect().Texture());
}

void DamageEffectController::Play(Vector3 position, const Ref<PlayerController>&, float) {
    progress = DistanceToCamera(position) / Parameters().Radius();
    SetAlpha(EffectImage(), 0);
    GetObject().SetActive(true);
}

void DamageEffectController::OnFrame() {
    const DamageEffect& damage = Parameters().DamageEffect();
    SetAlpha(EffectImage(), damage.DistanceCurve()(progress));
    progress += Time::Delta() / damage.Duration();
    if (progress > 1) Done();
}

}  // namespace game
