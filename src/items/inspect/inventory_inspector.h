#pragma once

#include "engine/animation/animator.h"
#include "engine/maths/curve.h"

namespace game {

class AimingArea;
class Camera;
class InventoryInspectParameters;
class RectPlacement;
class TouchHandler;

// Turns the model that is inspected: swipes spin it, a drag upward or downward tilts it. What lies behind it
// moves a little with the device.
class InventoryInspector : public Component {
public:
    // Called once, before anything else. The interactive area covers the screen; the aiming area steers the
    // model.
    void Initialize(const Ref<RectPlacement>& interactiveArea, const Ref<AimingArea>& aimingArea,
                    const Ref<Camera>& camera, const Ref<RectPlacement>& background);
    // Covers the place of the model until Inspect uncovers it.
    void Open();
    // Begins with a model, as it stands now. It goes on until the next one.
    void Inspect(const Ref<Object>& target);
    // Takes the model out of what it stands in.
    void Remove();

    void OnFrame() override;
    bool Invoke(std::string_view operation) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void Turn(float seconds);
    void MoveBackground(float seconds);

    Ref<Animator> _frontPanelAnimator;
    // The speed of the spin in degrees a second, by the speed of the swipe.
    Curve _targetYSpeedCurve;
    // The tilt in degrees, by the finger's way upward or downward as a share of the screen.
    Curve _targetXDeviationCurve;
    // How far the background moves, in canvas units, for a device that is held upright.
    Vector2 _backgroundMaxOffset;
    Vector3 _currentBackgroundOffset;
    // The speed of the spin for models without parameters of their own.
    float _initYAngleSpeed = 0;
    float _initYAngle = 0;

    Ref<TouchHandler> touchHandler;
    Ref<AimingArea> aimingArea;
    Ref<Camera> camera;
    Ref<RectPlacement> background;
    Vector3 backgroundBasePosition;

    Ref<Object> target;
    Ref<InventoryInspectParameters> parameters;
    Quaternion baseRotation;
    float spinSpeed = 0;
    float spinAngle = 0;
    float tiltAngle = 0;
    float yawOffset = 0;
    float speedFactor = 1;
};

}  // namespace game
