#pragma once

#include "engine/base/event.h"
#include "hud/touch/interactable_zone.h"

namespace game {

// Recognises two quick taps on about the same spot. Distances are units of the interactive area.
class DoubleTapArea : public InteractableZone {
public:
    Event<> onFirstTapEnterEvent;
    // The first tap has ended, in time, and near where it went down.
    Event<> onFirstTapExitEvent;
    // The second finger is down: that is the double tap.
    Event<> onSecondTapEvent;

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnTouchEnd(const TouchData& touch) override;
    void OnTouchDown(const TouchData& touch) override;

private:
    enum class TapState { FirstTapEnter, FirstTapExit, NoTap };
    bool IsInTime() const;

    // The longest time from the first finger down to the second, in seconds.
    float _nextTapWaitTime = 0.3f;
    float _firstTapTriggerDeviation = 60;
    float _secondTapTriggerDeviation = 160;

    TapState tapState = TapState::NoTap;
    Vector2 firstTapDownPosition;
    Vector2 firstTapUpPosition;
    float firstTapTime = 0;
};

}  // namespace game
