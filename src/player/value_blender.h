#pragma once

#include "player/curved_value.h"
#include "player/smoothed_value.h"

namespace game {

// A number that follows a curve over time and goes from one curve to the next without a jump. All times are
// on one clock that the user chooses. Without a curve it is 0.
class ValueBlender {
public:
    // Follows a registered curve from now on, over a duration of its own. A blend that is under way goes on,
    // towards the new curve.
    void SetCurve(int32_t curveId, float duration, float time);
    // Follows the curve from now on, but starts at a value and comes over to the curve within the blend time.
    void BlendToCurve(float blendDuration, const CurvedValue& curve, float fromValue, float time);

    float Evaluate(float time);
    // The curve's duration has passed.
    bool IsFinished(float time);
    float EndValue() const { return curve.curve(1) * curve.multiplier; }

    // At the last time that was given: the seconds since the curve began, those until it is over, and the part of
    // it that is over.
    float pastTime() const { return localTime - startTime; }
    float restTime() const { return curve.duration - pastTime(); }
    SmoothedValue<float>& progress();

private:
    CurvedValue curve;
    float startTime = 0;
    float localTime = 0;
    SmoothedValue<float> progressValue;

    bool blending = false;
    float blendDuration = 0;
    // Where the blend began, and where the curve was then.
    float fromValue = 0;
    float fromCurve = 0;
};

}  // namespace game
