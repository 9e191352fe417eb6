#pragma once

#include "engine/maths/curve.h"
#include "hud/touch/interactable_zone.h"

namespace game {

// Touch look: turns the view by dragging, the more the faster the finger. Distances are shares of the
// screen's height, so that a wide screen feels the same.
class AimingArea : public InteractableZone {
public:
    // How much to turn in this frame; x to the right, y upward. Each call moves the smoothed value one step
    // on.
    Vector2 AimingAxis();

    // The player's own share of the acceleration.
    float Acceleration = 1;

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnTouchEnd(const TouchData& touch) override;
    void OnReplaceTouch(const TouchData& touch) override;
    void OnTouchDown(const TouchData& touch) override;
    void OnTouchStayActive(const TouchData& touch) override;

private:
    // The acceleration, by the finger's speed in heights of the screen a second.
    Curve accelerationCurve;
    float accelerationMultiplier = 1;
    // The part of the turn that doesn't depend on the speed.
    float accelerationBase = 1;
    // How much a turn to the side weighs; a turn upward weighs the rest to 1.
    float heightToWidthAccelerationRatio = 0.5f;
    float referenceSensitivity = 1;

    Vector2 lastTouchPosition;
    Vector2 currentTouchPosition;
    // The seconds since the finger was last heard of, and those in which it made its last movement.
    float silence = 0;
    float movementTime = 0;
    Vector2 aimingAxis;
};

}  // namespace game
