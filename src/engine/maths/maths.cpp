/*
 * Clamps, blends, rounds and wraps numbers, and grows boxes. The conversions to an integer end in
 * the double form of ToInt, which sorts out not-a-number, infinities and overflow before it casts,
 * since C++ leaves such a cast undefined.
 */
#include "engine/maths/maths.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace game {

float Clamp(float value, float low, float high) {
    return value < low ? low : value > high ? high : value;
}

float Lerp(float from, float to, float t) {
    return from + (to - from) * Clamp01(t);
}

bool Approximately(float a, float b) {
    const float scaled = 1e-6f * std::max(std::abs(a), std::abs(b));
    // The denormal floor keeps the bound above zero; without it 0 would not equal 0 under the
    // strict comparison.
    return std::abs(a - b) < std::max(scaled, std::numeric_limits<float>::denorm_min() * 8);
}

int32_t ToInt(double value) {
    if (std::isnan(value)) return 0;
    if (std::isinf(value)) return std::numeric_limits<int32_t>::min();
    if (value >= 2147483647.0) return std::numeric_limits<int32_t>::max();
    if (value <= -2147483648.0) return std::numeric_limits<int32_t>::min();
    return int32_t(value);
}

int32_t ToInt(float value) {
    return ToInt(double(value));
}

int32_t RoundToInt(float value) {
    return ToInt(std::nearbyint(double(value)));
}

double RoundAwayFromZero(double value) {
    return std::round(value);
}

float Repeat(float value, float length) {
    const float rest = value - std::floor(value / length) * length;
    // Rounding can land on the length itself: -1e-9 with length 360 gives 360, which has to become
    // 0.
    return rest < 0 || rest >= length ? 0 : rest;
}

float DeltaAngle(float from, float to) {
    const float delta = Repeat(to - from, 360);
    // From 350 to 10 the wrapped difference is 20; from 10 to 350 it is 340, which becomes -20.
    return delta > 180 ? delta - 360 : delta;
}

bool Box::Contains(Vector3 point) const {
    const Vector3 d = point - centre;
    return std::abs(d.x) <= halfSize.x && std::abs(d.y) <= halfSize.y && std::abs(d.z) <= halfSize.z;
}

// A default-made box is the point at the origin, so the origin stays inside it whatever is
// included.
void Box::Include(Vector3 point) {
    const Vector3 low = Minimum(), high = Maximum();
    const Vector3 newLow{std::min(low.x, point.x), std::min(low.y, point.y), std::min(low.z, point.z)};
    const Vector3 newHigh{std::max(high.x, point.x), std::max(high.y, point.y), std::max(high.z, point.z)};
    centre = (newLow + newHigh) / 2;
    halfSize = (newHigh - newLow) / 2;
}

}  // namespace game
