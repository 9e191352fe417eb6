/*
 * Evaluates a curve from its start time and, while a blend runs, mixes it with the same curve
 * shifted to begin at the old value.
 */
#include "player/value_blender.h"

#include <algorithm>
#include <cmath>

#include "player/curve_registry.h"

namespace game {

void ValueBlender::SetCurve(int32_t curveId, float duration, float time) {
    curve = CurveRegistry::Get(curveId);
    curve.duration = duration;
    // The blend fields stay as they are, but its part is counted from this new start.
    startTime = localTime = time;
}

void ValueBlender::BlendToCurve(float duration, const CurvedValue& next, float from, float time) {
    curve = next;
    startTime = localTime = time;
    blending = true;
    // The lower limit keeps Evaluate from dividing by zero.
    blendDuration = std::max(std::min(duration, curve.duration), 0.001f);
    fromValue = from;
    fromCurve = curve.curve(0) * curve.multiplier;
}

float ValueBlender::Evaluate(float time) {
    localTime = time;
    const float onCurve =
        CurvedValue::EvaluateCurve(curve.curve, curve.duration, startTime, time) * curve.multiplier;
    if (!blending) return onCurve;
    const float part = std::min((time - startTime) / blendDuration, 1.0f);
    if (std::abs(part - 1) < 0.001f) blending = false;
    // The curve as it would be if it had begun at the old value.
    const float moved = fromValue + (onCurve - fromCurve);
    // From 5 to a line of 0 to 10 over 2 s, with a blend of 0.5 s: after 0.25 s the curve is at
    // 1.25, the shifted one at 6.25, and half way between them is 3.75.
    return moved + std::max(part, 0.0f) * (onCurve - moved);
}

bool ValueBlender::IsFinished(float time) {
    localTime = time;
    return pastTime() > curve.duration;
}

SmoothedValue<float>& ValueBlender::progress() {
    progressValue.target = curve.duration > 0 ? std::min(pastTime() / curve.duration, 1.0f) : 1;
    return progressValue;
}

}  // namespace game
