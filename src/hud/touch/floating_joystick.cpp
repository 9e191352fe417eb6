/*
 * Turns the drag of one finger into a walking direction and moves the circle and pointer to match.
 * OnTouchDown measures the rectangles if need be and accepts a finger in the trigger area.
 * OnTouchStayActive then moves the base from which JoystickAxis is reckoned, and after it the
 * graphics; OnTouchEnd puts them back. Points are compared in the space of interactiveArea, which
 * the base class sets when it takes a finger.
 */
#include "hud/touch/floating_joystick.h"

#include <algorithm>

#include "engine/widgets/rect_placement.h"

namespace game {

REGISTER_CLASS(FloatingJoystick);

namespace {

// walkStart and runStart are shares of the radius; walkSpeed is the length of the axis between
// them.
constexpr float walkStart = 0.45f;
constexpr float runStart = 0.8f;
constexpr float walkSpeed = 0.45f;

float HalfOfSmallerSide(const RectPlacement& rect) {
    const Vector2 size = rect.Size();
    return 0.5f * std::min(size.x, size.y);
}

}  // namespace

void FloatingJoystick::VisitFields(FieldVisitor& visit) {
    InteractableZone::VisitFields(visit);
    visit(FIELD(type));
    visit(FIELD(touchTriggerArea));
    visit(FIELD(joystickCurcleRect));
    visit(FIELD(joystickPointerRect));
}

void FloatingJoystick::SetJoystickType(JoystickType value) {
    type = value;
    isInitialized = false;
    PutCircleBack();
}

Vector2 FloatingJoystick::ToArea(Vector3 world) const {
    return interactiveArea->GetObject().PointToLocal(world).XY();
}

// Waits for a finger instead of running at creation, since ToArea needs interactiveArea.
void FloatingJoystick::Initialize() {
    radius = HalfOfSmallerSide(*joystickCurcleRect);
    const std::array<Vector3, 4> corners = touchTriggerArea->WorldCorners();
    // Corners 0 and 2 lie opposite each other, so their mean is the centre.
    triggerCenter = ToArea((corners[0] + corners[2]) / 2);
    triggerHalfSize = HalfOfSmallerSide(*touchTriggerArea);
    if (type == JoystickType::Fixed) {
        Object& circle = joystickCurcleRect->GetObject();
        const Vector2 centre = joystickCurcleRect->Area().Centre();
        fixedBasePosition = ToArea(circle.PointToWorld({centre.x, centre.y, 0}));
        circle.SetActive(true);
    }
    isInitialized = true;
}

bool FloatingJoystick::IsInTriggerArea(Vector2 point) const {
    const std::array<Vector3, 4> corners = touchTriggerArea->WorldCorners();
    const Vector2 low = ToArea(corners[0]), high = ToArea(corners[2]);
    return low.x <= point.x && point.x <= high.x && low.y <= point.y && point.y <= high.y;
}

void FloatingJoystick::OnTouchDown(const TouchData& touch) {
    if (!isInitialized) Initialize();
    const Vector2 finger = touch.LocalPosition();
    // The zone still holds such a finger, but isDriven stays false, so its later calls do nothing.
    if (!IsInTriggerArea(finger)) return;
    isDriven = true;
    // Must be noted before OnTouchStayActive below moves the circle.
    designedPlace = joystickCurcleRect->GetObject().LocalPosition();
    if (type == JoystickType::Fixed) {
        basePosition = fixedBasePosition;
    } else {
        basePosition = finger;
        joystickCurcleRect->GetObject().SetActive(true);
    }
    joystickPointerRect->GetObject().SetActive(true);
    OnTouchStayActive(touch);
}

// The circle is dragged along by its rim, but its centre stays in a disc about the trigger area's centre.
void FloatingJoystick::FollowFinger(Vector2 finger) {
    const auto onBorderTowards = [&](Vector2 point) {
        return triggerCenter + (point - triggerCenter).Normalized() * triggerHalfSize;
    };
    // With the centre at 0, triggerHalfSize 200 and radius 50, a finger at 300 puts the base at
    // 200. A finger at 100 with the base at 0 drags the base to 50.
    if (Vector2::Distance(triggerCenter, finger) >= triggerHalfSize + radius) {
        basePosition = onBorderTowards(finger);
        return;
    }
    const Vector2 away = finger - basePosition;
    if (away.Length() <= radius) return;
    basePosition = finger - away.Normalized() * radius;
    if (Vector2::Distance(basePosition, triggerCenter) > triggerHalfSize)
        basePosition = onBorderTowards(basePosition);
}

void FloatingJoystick::OnTouchStayActive(const TouchData& touch) {
    if (!isDriven) return;
    touchPosition = touch.LocalPosition();
    if (type == JoystickType::Floating) FollowFinger(touchPosition);
    if (type == JoystickType::Fixed) basePosition = fixedBasePosition;
    Place(*joystickPointerRect, basePosition + JoystickAxis() * radius);
    Place(*joystickCurcleRect, basePosition);
    // Read back after the move, so that PutCircleBack can compare for exact equality.
    placedAt = joystickCurcleRect->GetObject().LocalPosition();
}

void FloatingJoystick::PutCircleBack() {
    Object& circle = joystickCurcleRect->GetObject();
    if (isDriven && circle.LocalPosition() == placedAt) circle.SetLocalPosition(designedPlace);
}

void FloatingJoystick::Place(RectPlacement& graphic, Vector2 point) const {
    const Vector3 world = interactiveArea->GetObject().PointToWorld({point.x, point.y, 0});
    Object& object = graphic.GetObject();
    object.SetLocalPosition(object.Parent()->PointToLocal(world));
}

// With radius 50, a finger 20 away gives nothing, 30 away (share 0.6) gives length 0.45, 45 away
// gives 0.9, and 70 away is capped at 1. Before the first measuring the radius is 0, and the early
// return avoids dividing by it.
Vector2 FloatingJoystick::JoystickAxis() const {
    if (radius <= 0.00001f) return {};
    const Vector2 away = touchPosition - basePosition;
    const float share = std::min(away.Length() / radius, 1.0f);
    if (share < walkStart) return {};
    return away.Normalized() * (share < runStart ? walkSpeed : share);
}

void FloatingJoystick::OnTouchEnd(const TouchData& touch) {
    if (!isDriven) return;
    // Comes before isDriven is cleared, as PutCircleBack does nothing without it.
    PutCircleBack();
    isDriven = false;
    if (type != JoystickType::Fixed) joystickCurcleRect->GetObject().SetActive(false);
    joystickPointerRect->GetObject().SetActive(false);
    // Equal points make JoystickAxis zero, although the radius stays.
    basePosition = touchPosition = {};
}

}  // namespace game
