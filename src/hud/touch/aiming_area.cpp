#include "hud/touch/aiming_area.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/log/tagged_logger.h"
#include "engine/maths/maths.h"
#include "engine/objects/loop.h"
#include "engine/widgets/rect_placement.h"

namespace game {

REGISTER_CLASS(AimingArea);

// Seconds; whoever tells less often has rested.
static constexpr float longestSilence = 0.02f;

void AimingArea::VisitFields(FieldVisitor& visit) {
    InteractableZone::VisitFields(visit);
    visit(FIELD(accelerationCurve));
    visit(FIELD(accelerationMultiplier));
    visit(FIELD(accelerationBase));
    visit(FIELD(heightToWidthAccelerationRatio));
    visit(FIELD(referenceSensitivity));
}

void AimingArea::OnTouchDown(const TouchData& touch) {
    LoggerOf<AimingArea>().Info("On Touch Down ");
    lastTouchPosition = currentTouchPosition = touch.LocalPosition();
}

void AimingArea::OnReplaceTouch(const TouchData& touch) {
    LoggerOf<AimingArea>().Info("On Touch Replace ");
    lastTouchPosition = currentTouchPosition = touch.LocalPosition();
}

void AimingArea::OnTouchStayActive(const TouchData& touch) {
    LoggerOf<AimingArea>().Info("On Touch Active ");
    lastTouchPosition = currentTouchPosition;
    currentTouchPosition = touch.LocalPosition();
    // Not every frame hears of the finger: its speed is what it has moved in all of them since the last time.
    silence = std::min(silence + Time::Delta(), longestSilence);
    if (currentTouchPosition != lastTouchPosition) movementTime = std::exchange(silence, 0.0f);
}

void AimingArea::OnTouchEnd(const TouchData& touch) {
    LoggerOf<AimingArea>().Info("On Touch end ");
    lastTouchPosition = currentTouchPosition = {};
}

Vector2 AimingArea::AimingAxis() {
    if (!interactiveArea) return {};
    const float height = interactiveArea->Height();
    const float seconds = Time::Delta();
    if (height <= 0 || seconds <= 0) return aimingAxis;
    const auto target = [&](float moved, float weight) {
        const float speed = std::abs(moved) / std::max(movementTime, seconds);
        const float gain =
            accelerationBase + accelerationCurve(speed) * accelerationMultiplier * Acceleration;
        return weight * moved * referenceSensitivity * gain;
    };
    const Vector2 moved = (currentTouchPosition - lastTouchPosition) / height;
    const Vector2 aim{target(moved.x, heightToWidthAccelerationRatio),
                      target(moved.y, 1 - heightToWidthAccelerationRatio)};
    aimingAxis = Vector2::Lerp(aimingAxis, aim, 20 * seconds);
    return aimingAxis;
}

}  // namespace game
