/*
 * Chooses what the player aims with, one of three sights, and fits it to the weapon's inaccuracy
 * or to the progress of raising it. UpdateView reads the current weapon, its sight type and its
 * aiming mode anew at each call, and hands over to one of three methods. Each of these first
 * switches all three sight objects, so no sight of the last weapon stays beside the new one.
 * IsScopeShown relies on that, since it only asks whether the scope's object is active.
 */
#include "hud/aim_view.h"

#include "engine/render/camera.h"
#include "hud/crosshair.h"
#include "player/guns/gun_controller.h"
#include "player/player_controller.h"
#include "player/weaponry_controller.h"

namespace game {

REGISTER_CLASS(AimView);

namespace {

constexpr float screenHeight = 1080;

// Reads the colour, changes its alpha and writes it back, so that the tint of the graphic is kept.
void SetAlpha(Graphic& graphic, float alpha) {
    Colour colour = graphic.GetColour();
    colour.a = alpha;
    graphic.SetColour(colour);
}

// How high over the middle of the picture a shot may go that strays so many degrees, as a share of its
// height.
float SpreadOnScreen(float degrees) {
    // Without a main camera nothing can be projected, and 0 closes the crosshair.
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return 0;
    const Object& eye = camera->GetObject();
    // Tilts the view by the angle and projects a point one unit away. The middle of the picture is
    // at 0.5, hence the subtraction. With a vertical field of view of 60 degrees, 1 degree gives
    // tan 1° / (2 tan 30°), about 0.015, or 16 units on an area 1080 high.
    const Vector3 direction = eye.Rotation() * Quaternion::Euler({-degrees, 0, 0}) * Vector3::Forward;
    return camera->WorldToViewport(eye.Position() + direction).y - 0.5f;
}

}  // namespace

void CollimatorSightViewParams::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_backgroundFadeInCurve));
    visit(FIELD(_backgroundFadeOutCurve));
    visit(FIELD(_sightPointFadeInCurve));
    visit(FIELD(_backgroundAlpha));
}

void AimView::VisitFields(FieldVisitor& visit) {
    HudComponentView::VisitFields(visit);
    visit(FIELD(_interactiveArea));
    visit(FIELD(_crosshair));
    visit(FIELD(_defaultSight));
    visit(FIELD(_sniperSight));
    visit(FIELD(_collimatorSight));
    visit(FIELD(_collimatorSightViewParams));
    visit(FIELD(_collimatorBackgrounds));
    visit(FIELD(_collimatorSightPoint));
    visit(FIELD(_sniperCrossLineHor));
    visit(FIELD(_sniperCrossLineVer));
    visit(FIELD(_sniperCrossBlurHor));
    visit(FIELD(_sniperCrossBlurVer));
    visit(FIELD(_sniperCrossLineFadeCurve));
    visit(FIELD(_sniperCrossBlupShrinkCurve));
    visit(FIELD(_sniperCrossBlurWidth));
}

void AimView::SetCrosshairSettings(const CrosshairSettings& settings) {
    _crosshair->SetSettings(settings);
}

void AimView::UpdateView(PlayerController& player) {
    const Ref<WeaponController>& weapon = player.WeaponryController()->CurrentWeapon();
    if (!weapon) return;
    // The cast below is only valid for guns, so other weapons must leave here.
    if (weapon->WeaponType() != WeaponType::Gun) return ShowDefaultSight(*weapon);
    const auto& gun = static_cast<const GunController&>(*weapon);
    switch (gun.GunParameters()->SightType()) {
        case SightType::SniperScope:
            return UpdateSniperSight(gun);
        case SightType::CollimatorSight:
            // A collimator gun that isn't being aimed falls through to the plain crosshair.
            if (gun.CurrentAimingMode() != AimingState::NotAiming) return UpdateCollimatorSight(gun);
            [[fallthrough]];
        case SightType::Default:
            return ShowDefaultSight(gun);
    }
}

void AimView::ShowDefaultSight(const WeaponController& weapon) {
    _sniperSight->SetActive(false);
    _defaultSight->SetActive(true);
    _collimatorSight->SetActive(false);
    if (_crosshair->IsDynamic())
        _crosshair->SetSpread(_interactiveArea->Height() *
                              SpreadOnScreen(weapon.GetAccuracyData().AccuracyAngle));
}

void AimView::UpdateSniperSight(const GunController& gun) {
    _defaultSight->SetActive(false);
    _collimatorSight->SetActive(false);
    // The scope shows only in full aiming. While it is raised or lowered all three sights are off,
    // so there is no crosshair either.
    const bool isAiming = gun.CurrentAimingMode() == AimingState::Aiming;
    _sniperSight->SetActive(isAiming);
    if (!isAiming) return;
    const float angle = gun.GetAccuracyData().AccuracyAngle;
    const float width = _sniperCrossBlurWidth * _sniperCrossBlupShrinkCurve(angle);
    _sniperCrossBlurHor->SetSize({width, screenHeight});
    _sniperCrossBlurVer->SetSize({width, screenHeight});
    Colour colour = _sniperCrossLineHor->GetColour();
    colour.a = _sniperCrossLineFadeCurve(angle);
    _sniperCrossLineHor->SetColour(colour);
    _sniperCrossLineVer->SetColour(colour);
}

void AimView::UpdateCollimatorSight(const GunController& gun) {
    _defaultSight->SetActive(false);
    _sniperSight->SetActive(false);
    _collimatorSight->SetActive(true);
    const CollimatorSightViewParams& params = _collimatorSightViewParams;
    const float progress = gun.SightViewControl().Progress();
    switch (gun.CurrentAimingMode()) {
        case AimingState::StartingAiming:
            return SetCollimator(params.BackgroundFadeInCurve()(progress),
                                 params.SightPointFadeInCurve()(progress));
        // The point has no curve for the way back, so its fade-in curve serves both ways.
        case AimingState::FinishingAiming:
            return SetCollimator(params.BackgroundFadeOutCurve()(progress),
                                 params.SightPointFadeInCurve()(progress));
        case AimingState::Aiming:
            return SetCollimator(1, 1);
        default:
            return;
    }
}

void AimView::SetCollimator(float background, float point) {
    // The curve's value is a share of the set darkness: 0.5 with a BackgroundAlpha of 204 gives
    // 0.5 * 204 / 255 = 0.4. The point isn't scaled like this.
    const float alpha = background * _collimatorSightViewParams.BackgroundAlpha() / 255;
    for (const Ref<Image>& image : _collimatorBackgrounds) SetAlpha(*image, alpha);
    SetAlpha(*_collimatorSightPoint, point);
    _collimatorSight->SetLocalScale({1, 1, 1});
}

}  // namespace game
