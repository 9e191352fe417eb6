/*
 * Evaluates curves and gradients. Both look for the first key later than the asked time and blend
 * from the key before it, so the stretch between the two is never of zero length, even where keys
 * share a time. A curve sorts its keys once when made, while a gradient relies on the order it was
 * given.
 */
#include "engine/maths/curve.h"

#include <algorithm>
#include <cmath>

namespace game {

Curve::Curve(std::vector<Key> list) {
    std::stable_sort(list.begin(), list.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
    // An empty list leaves the pointer null, so such a curve counts as absent too.
    if (!list.empty()) keys = std::make_shared<const std::vector<Key>>(std::move(list));
}

// Slopes are taken between neighbours in the list before the constructor sorts, so the points must
// come in ascending time.
Curve Curve::Linear(const std::vector<Point>& points) {
    std::vector<Key> keys;
    for (const Point& point : points) {
        Key key{point.time, point.value};
        if (!keys.empty()) {
            Key& before = keys.back();
            before.slopeBehind = key.slopeBefore = (key.value - before.value) / (key.time - before.time);
        }
        keys.push_back(key);
    }
    return Curve(std::move(keys));
}

const std::vector<Curve::Key>& Curve::Keys() const {
    static const std::vector<Key> none;
    return keys ? *keys : none;
}

float Curve::operator()(float time) const {
    if (!keys) return 0;
    const auto next = std::upper_bound(keys->begin(), keys->end(), time,
                                       [](float t, const Key& key) { return t < key.time; });
    if (next == keys->begin()) return next->value;
    const Key& a = next[-1];
    if (next == keys->end()) return a.value;
    const Key& b = *next;
    if (std::isinf(a.slopeBehind) || std::isinf(b.slopeBefore)) return a.value;
    // The cubic through both values with both slopes.
    const float length = b.time - a.time;
    const float t = (time - a.time) / length;
    const float rise = b.value - a.value;
    // The bends are how far each slope departs from the straight line. From (0, 0) to (2, 4) with
    // flat slopes they are -4 and 4: at time 0.5, t is 0.25 and the result 1 + 0.1875 * -2 =
    // 0.625.
    const float bendA = a.slopeBehind * length - rise;
    const float bendB = rise - b.slopeBefore * length;
    return a.value + t * rise + t * (1 - t) * ((1 - t) * bendA + t * bendB);
}

Colour Gradient::operator()(float time) const {
    if (keys.empty()) return Colour::White;
    const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                       [](float t, const Key& key) { return t < key.time; });
    if (next == keys.begin()) return next->colour;
    if (next == keys.end()) return keys.back().colour;
    return Colour::Lerp(next[-1].colour, next->colour, (time - next[-1].time) / (next->time - next[-1].time));
}

}  // namespace game
