#pragma once

#include "hud/touch/interactable_zone.h"
#include "settings/controls_settings.h"

namespace game {

// The joystick by which a player walks. It stands where it was designed (Fixed), follows the thumb
// (Floating), or stays where the thumb came down (FreeTouch).
//
// It knows three speeds: near the centre nothing, then a walk, and from 0.8 of the radius on more and more,
// up to a run at the rim. The pointer shows that speed, not the thumb.
class FloatingJoystick : public InteractableZone {
public:
    // Where the player goes: x to the right, y forward, at most 1 long.
    Vector2 JoystickAxis() const;
    // Sets the kind of stick. Its rectangles are measured again when the next finger comes down.
    void SetJoystickType(JoystickType value);

    // The area in which a finger must come down.
    Ref<RectPlacement> touchTriggerArea;
    Ref<RectPlacement> joystickCurcleRect;
    Ref<RectPlacement> joystickPointerRect;

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnTouchEnd(const TouchData& touch) override;
    void OnTouchDown(const TouchData& touch) override;
    void OnTouchStayActive(const TouchData& touch) override;

private:
    void Initialize();
    bool IsInTriggerArea(Vector2 point) const;
    void FollowFinger(Vector2 finger);
    Vector2 ToArea(Vector3 world) const;
    void Place(RectPlacement& graphic, Vector2 point) const;
    // Puts the circle to where it was designed, unless somebody has moved it meanwhile.
    void PutCircleBack();

    JoystickType type = JoystickType::FreeTouch;
    // The stick's measures, all in the space of the interactive area.
    float radius = 0;
    Vector2 triggerCenter;
    float triggerHalfSize = 0;
    bool isInitialized = false;
    // Whether a finger that came down in the trigger area drives the stick.
    bool isDriven = false;
    Vector2 basePosition;
    Vector2 fixedBasePosition;
    Vector2 touchPosition;
    // The place of the circle below its parent: at rest, and where a finger has brought it.
    Vector3 designedPlace;
    Vector3 placedAt;
};

}  // namespace game
