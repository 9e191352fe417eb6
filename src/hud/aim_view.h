#pragma once

#include <vector>

#include "engine/maths/curve.h"
#include "engine/widgets/image.h"
#include "hud/hud_component_view.h"

namespace game {

class Crosshair;
class GunController;
class WeaponController;
struct CrosshairSettings;

// How the picture darkens around a collimator sight on its way to the eye and back, over that way's progress.
class CollimatorSightViewParams {
public:
    const Curve& BackgroundFadeInCurve() const { return _backgroundFadeInCurve; }
    const Curve& BackgroundFadeOutCurve() const { return _backgroundFadeOutCurve; }
    const Curve& SightPointFadeInCurve() const { return _sightPointFadeInCurve; }
    // How dark the picture gets around the sight, 0 to 255.
    float BackgroundAlpha() const { return _backgroundAlpha; }

    void VisitFields(FieldVisitor& visit);

private:
    Curve _backgroundFadeInCurve;
    Curve _backgroundFadeOutCurve;
    Curve _sightPointFadeInCurve;
    float _backgroundAlpha = 255;
};

// What helps to aim, in the middle of the picture: the crosshair, the inside of a scope, or the point of a
// collimator sight.
class AimView : public HudComponentView {
public:
    // Whether the player looks through a scope, which fills the picture.
    bool IsScopeShown() const { return _sniperSight->IsActive(); }
    void SetCrosshairSettings(const CrosshairSettings& settings);

    void SetPlayerController(const Ref<PlayerController>& player) override {}
    void UpdateView(PlayerController& player) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void ShowDefaultSight(const WeaponController& weapon);
    void UpdateSniperSight(const GunController& gun);
    void UpdateCollimatorSight(const GunController& gun);
    // Sets the opacity of the darkness around the sight and of its point, both 0 to 1.
    void SetCollimator(float background, float point);

    // A rectangle as high as the screen.
    Ref<RectPlacement> _interactiveArea;
    Ref<Crosshair> _crosshair;
    Ref<Object> _defaultSight;
    Ref<Object> _sniperSight;
    Ref<Object> _collimatorSight;
    CollimatorSightViewParams _collimatorSightViewParams;
    std::vector<Ref<Image>> _collimatorBackgrounds;
    Ref<Image> _collimatorSightPoint;
    Ref<Image> _sniperCrossLineHor;
    Ref<Image> _sniperCrossLineVer;
    Ref<RectPlacement> _sniperCrossBlurHor;
    Ref<RectPlacement> _sniperCrossBlurVer;
    // The opacity of the scope's lines, over the weapon's inaccuracy in degrees.
    Curve _sniperCrossLineFadeCurve;
    Curve _sniperCrossBlupShrinkCurve;
    float _sniperCrossBlurWidth = 0;
};

}  // namespace game
