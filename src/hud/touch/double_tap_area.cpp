#include "hud/touch/double_tap_area.h"

#include "engine/objects/loop.h"

namespace game {

REGISTER_CLASS(DoubleTapArea);

void DoubleTapArea::VisitFields(FieldVisitor& visit) {
    InteractableZone::VisitFields(visit);
    visit(FIELD(_nextTapWaitTime));
    visit(FIELD(_firstTapTriggerDeviation));
    visit(FIELD(_secondTapTriggerDeviation));
}

bool DoubleTapArea::IsInTime() const {
    return Time::Now() - firstTapTime < _nextTapWaitTime;
}

void DoubleTapArea::OnTouchDown(const TouchData& touch) {
    const Vector2 finger = touch.LocalPosition();
    if (tapState == TapState::NoTap) {
        firstTapDownPosition = finger;
        firstTapTime = Time::Now();
        tapState = TapState::FirstTapEnter;
        return onFirstTapEnterEvent();
    }
    const bool isSecond = tapState == TapState::FirstTapExit && IsInTime() &&
                          Vector2::Distance(finger, firstTapUpPosition) < _secondTapTriggerDeviation;
    tapState = TapState::NoTap;
    if (isSecond) onSecondTapEvent();
}

void DoubleTapArea::OnTouchEnd(const TouchData& touch) {
    const Vector2 finger = touch.LocalPosition();
    const bool isTap = tapState == TapState::FirstTapEnter && IsInTime() &&
                       Vector2::Distance(finger, firstTapDownPosition) < _firstTapTriggerDeviation;
    tapState = isTap ? TapState::FirstTapExit : TapState::NoTap;
    if (!isTap) return;
    firstTapUpPosition = finger;
    onFirstTapExitEvent();
}

}  // namespace game
