#pragma once

#include "core/records/transform_tr.h"
#include "engine/maths/curve.h"

namespace game {

// Aiming down sights: what its holder sees of a gun that is aimed and fired. "Nearing" is the way of the gun
// to the eye, from 0 to 1; shots are felt by the seconds since the last one.
class GunSightViewParameters {
public:
    // How long it takes to aim, in seconds.
    float AimingStartDuration() const { return _aimingStartDuration; }
    float AimingEndDuration() const { return _aimingEndDuration; }
    // Where the camera of the hands is when fully aimed, for both settings of the field of view.
    const TransformTR& CameraNrearedTR() const { return _cameraNrearedTR; }
    const TransformTR& CameraNrearedTRClassic() const { return _cameraNrearedTRClassic; }
    const Curve& CameraTRNearingCurve() const { return _cameraTRNearingCurve; }
    const Curve& CameraFovNearingCurve() const { return _cameraFOVNearingCurve; }
    float DefaultFov() const { return _defaultFOV; }
    // The field of view while aiming, in degrees.
    float AimingFov() const { return _aimingFOV; }
    // The moment from which on the sight and its lens are hidden on the way in, and shown on the way out.
    float SightDisbleNt() const { return _sightDisbleNT; }
    float SightEnableNt() const { return _sightEnableNT; }
    float SightLenseDisbleNt() const { return _sightLenseDisbleNT; }
    float SightLenseEnableNt() const { return _sightLenseEnableNT; }
    // Hands shake: rounds a second and how much, by the speed of the player; and the round itself.
    const Curve& ShakeAnimationSpeedCurve() const { return _shakeAnimationSpeedCurve; }
    const Curve& ShakeAnimationMultCurve() const { return _shakeAnimationMultCurve; }
    const Curve& XAxisShakeAnimationCurve() const { return _xAxisShakeAnimationCurve; }
    const Curve& YAxisShakeAnimationCurve() const { return _yAxisShakeAnimationCurve; }
    // How far the view sways, by turns a second.
    const Curve& RotationDeviationCurve() const { return _rotationDeviationCurve; }
    const Curve& XAxisShotAnimationCurve() const { return _xAxisShotAnimationCurve; }
    const Curve& YAxisShotAnimationCurve() const { return _yAxisShotAnimationCurve; }
    const Curve& ZAxisShotAnimationCurve() const { return _zAxisShotAnimationCurve; }
    float TransitionOffset() const { return _transitionOffset; }
    // Seconds from the kick of one shot to that of the next.
    float TransitionDuration() const { return _transitionDuration; }

    void VisitFields(FieldVisitor& visit);

private:
    float _aimingStartDuration = 0;
    float _aimingEndDuration = 0;
    TransformTR _cameraNrearedTR;
    TransformTR _cameraNrearedTRClassic;
    Curve _cameraTRNearingCurve;
    Curve _cameraFOVNearingCurve;
    float _defaultFOV = 0;
    float _aimingFOV = 0;
    float _sightDisbleNT = 0;
    float _sightEnableNT = 0;
    float _sightLenseDisbleNT = 0;
    float _sightLenseEnableNT = 0;
    Curve _shakeAnimationSpeedCurve;
    Curve _shakeAnimationMultCurve;
    Curve _xAxisShakeAnimationCurve;
    Curve _yAxisShakeAnimationCurve;
    Curve _rotationDeviationCurve;
    Curve _xAxisShotAnimationCurve;
    Curve _yAxisShotAnimationCurve;
    Curve _zAxisShotAnimationCurve;
    float _transitionOffset = 0;
    float _transitionDuration = 0;
};

}  // namespace game
