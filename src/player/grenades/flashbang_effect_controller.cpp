#include "player/grenades/flashbang_effect_controller.h"

#include <algorithm>

#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/physics/physics.h"
#include "engine/widgets/image.h"
#include "player/camera/player_main_camera.h"
#include "player/occlusion/player_occlusion_controller.h"
#include "player/player_controller.h"

namespace game {

// The picture before the eyes is blurred anyway.
static constexpr int ScreenShare = 4;

void FlashbangEffectController::Init(GrenadeEffectEmitter& emitter, WeaponId weaponId,
                                     const Ref<GrenadeEffectParameters>& parameters) {
    GrenadeEffectController::Init(emitter, weaponId, parameters);
    EffectImage()->SetTexture(parameters->FlashbangEffect().Texture());
    // Below the white of all flashes.
    screenShotImage = Object::MakeWith<RawImage>("ScreenShot", GetObject().Parent());
    screenShotImage->GetObject().SetAsFirstSibling();
    screenShotImage->SetPointerTarget(false);
    screenShotImage->Placement().FillParent();
    screenShotImage->GetObject().SetActive(false);
}

static bool IsInLineOfSight(Vector3 position, const PlayerController& player) {
    return std::ranges::any_of(
        player.PlayerOcclusionController()->GetRaycastHitPoints(position),
        [&](Vector3 point) { return !Physics::CastLine(position, point, Layers::MaskOf(Layers::Bullet)); });
}

const FlashbangEffect::CurveByAngle* FlashbangEffectController::FindCurve(Vector3 position) const {
    const Object& eyes = PlayerMainCamera::Instance()->Transform();
    const float angle = Vector3::Angle(eyes.Forward(), position - eyes.Position());
    for (const FlashbangEffect::CurveByAngle& each : Parameters().FlashbangEffect().CurvesByAngle()) {
        if (each.Angle() >= angle) return &each;
    }
    return nullptr;
}

void FlashbangEffectController::Play(Vector3 position, const Ref<PlayerController>& localPlayer, float) {
    const float distance = DistanceToCamera(position);
    if (!localPlayer || distance > Parameters().Radius() || !IsInLineOfSight(position, *localPlayer)) return;
    if (const FlashbangEffect::CurveByAngle* found = FindCurve(position)) curve = found;
    if (!curve) return;
    intensity = Parameters().FlashbangEffect().DistanceMultiplierCurve()(distance / Parameters().Radius());
    progress = 0;
    GetObject().SetActive(true);
    CaptureScreen();
    // Seen from this frame on.
    OnFrame();
}

void FlashbangEffectController::CaptureScreen() {
    Camera& camera = *PlayerMainCamera::Instance()->Camera();
    // The picture stays on the device: to read it, the game would wait until all is drawn.
    GiveBack();
    screenShot = RenderTarget::Take(std::max(Screen::Width() / ScreenShare, 1),
                                    std::max(Screen::Height() / ScreenShare, 1), true);
    camera.SetTarget(screenShot);
    camera.Render();
    camera.SetTarget(nullptr);
    screenShotImage->SetTexture(screenShot);
    screenShotImage->GetObject().SetActive(true);
}

void FlashbangEffectController::OnFrame() {
    const float opacity = curve->Curve()(progress) * intensity;
    SetAlpha(EffectImage(), opacity);
    // The last picture is still burnt in when the white gets thin.
    SetAlpha(screenShotImage,
             std::min(opacity * Parameters().FlashbangEffect().ScreenShotMultiplier(), 1.0f));
    progress += Time::Delta() / curve->Duration();
    if (progress > 1) Done();
}

void FlashbangEffectController::Done() {
    GrenadeEffectController::Done();
    curve = nullptr;
    intensity = 0;
    screenShotImage->GetObject().SetActive(false);
    GiveBack();
}

void FlashbangEffectController::OnRemoved() {
    GiveBack();
}

void FlashbangEffectController::GiveBack() {
    if (screenShot) screenShot->GiveBack();
}

}  // namespace game
