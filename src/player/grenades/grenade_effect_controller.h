#pragma once

#include "player/grenades/grenade_effect_parameters.h"
#include "ui/view.h"
#include "weapons/weapon_id.h"

namespace game {

class GrenadeEffectEmitter;
class PlayerController;
class RawImage;

// What one detonation does to the picture of who is near: an image over the whole canvas. The
// GrenadeEffectEmitter lends it out; it is visible while it plays. Overrides call their base first.
class GrenadeEffectController : public View {
public:
    // Called once; the image is hidden from then on.
    virtual void Init(GrenadeEffectEmitter& emitter, WeaponId weaponId,
                      const Ref<GrenadeEffectParameters>& parameters);
    // Begins, or begins anew, for a detonation there, so many seconds after it. Stays hidden when there is
    // nothing to see. The local player may be missing.
    virtual void Play(Vector3 position, const Ref<PlayerController>& localPlayer, float age) = 0;
    // Ends the effect and gives it back.
    virtual void Done();
    // How much it keeps from being seen now, 0 to 1.
    virtual float Blindness() const { return 0; }

protected:
    const GrenadeEffectParameters& Parameters() const { return *parameters; }
    const Ref<RawImage>& EffectImage() const { return effectImage; }
    static void SetAlpha(const Ref<RawImage>& image, float alpha);
    static float DistanceToCamera(Vector3 position);

private:
    Ref<GrenadeEffectParameters> parameters;
    Ref<RawImage> effectImage;
    Ref<GrenadeEffectEmitter> emitter;
    WeaponId weaponId{};
};

}  // namespace game
