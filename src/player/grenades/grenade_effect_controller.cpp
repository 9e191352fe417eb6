#include "player/grenades/grenade_effect_controller.h"

#include "engine/widgets/image.h"
#include "player/camera/player_main_camera.h"
#include "player/grenades/grenade_effect_emitter.h"

namespace game {

void GrenadeEffectController::Init(GrenadeEffectEmitter& owner, WeaponId id,
                                   const Ref<GrenadeEffectParameters>& effect) {
    emitter = Ref<GrenadeEffectEmitter>(&owner);
    weaponId = id;
    parameters = effect;
    effectImage = GetObject().Add<RawImage>();
    effectImage->SetPointerTarget(false);
    effectImage->Placement().FillParent();
    GetObject().SetActive(false);
}

void GrenadeEffectController::Done() {
    GetObject().SetActive(false);
    emitter->ReturnToPool(weaponId, Ref<GrenadeEffectController>(this));
}

void GrenadeEffectController::SetAlpha(const Ref<RawImage>& image, float alpha) {
    Colour colour = image->GetColour();
    colour.a = alpha;
    image->SetColour(colour);
}

float GrenadeEffectController::DistanceToCamera(Vector3 position) {
    return Vector3::Distance(PlayerMainCamera::Instance()->Transform().Position(), position);
}

}  // namespace game
