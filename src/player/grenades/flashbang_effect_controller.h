#pragma once

#include "engine/graphics/render_target.h"
#include "player/grenades/grenade_effect_controller.h"

namespace game {

// The flashbang's white-out: blinds who can see the flash from where they stand, the longer the more directly
// they look at it. White, and below it what they saw last, both fading.
class FlashbangEffectController : public GrenadeEffectController {
public:
    void Init(GrenadeEffectEmitter& emitter, WeaponId weaponId,
              const Ref<GrenadeEffectParameters>& parameters) override;
    void Play(Vector3 position, const Ref<PlayerController>& localPlayer, float age) override;
    void Done() override;
    float Blindness() const override { return curve ? curve->Curve()(progress) * intensity : 0; }
    void OnFrame() override;
    void OnRemoved() override;

private:
    const FlashbangEffect::CurveByAngle* FindCurve(Vector3 position) const;
    void CaptureScreen();
    void GiveBack();

    // The curve that plays; none while nothing does.
    const FlashbangEffect::CurveByAngle* curve = nullptr;
    float intensity = 0;
    // 0 to 1.
    float progress = 0;
    Ref<RenderTarget> screenShot;
    Ref<RawImage> screenShotImage;
};

}  // namespace game
