#include "engine/maths/curve.h"

#include <algorithm>

namespace game {

float Curve::Evaluate(float time) const {
    if (keys.empty()) return 0;
    const auto after = std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
    if (after == keys.begin()) return keys.front().value;
    if (after == keys.end()) return keys.back().value;
    const Key& from = after[-1];
    const Key& to = *after;
    const float length = to.time - from.time;
    const float t = (time - from.time) / length;
    const float t2 = t * t;
    const float t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * length * from.out + (3 * t2 - 2 * t3) * to.value +
           (t3 - t2) * length * to.in;
}

Curve Curve::Linear(float fromTime, float fromValue, float toTime, float toValue) {
    const float slope = toTime > fromTime ? (toValue - fromValue) / (toTime - fromTime) : 0;
    return {{{fromTime, fromValue, slope, slope}, {toTime, toValue, slope, slope}}};
}

}  // namespace game
