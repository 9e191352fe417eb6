#pragma once

#include <cmath>

#include "engine/maths/maths.h"

namespace game {

// Half the size of the axis-aligned box around a turned one.
inline Vector3 TurnedReach(Vector3 half, const Quaternion& rotation) {
    const Vector3 x = rotation * Vector3{half.x, 0, 0};
    const Vector3 y = rotation * Vector3{0, half.y, 0};
    const Vector3 z = rotation * Vector3{0, 0, half.z};
    const auto sum = [](float a, float b, float c) { return std::abs(a) + std::abs(b) + std::abs(c); };
    return {sum(x.x, y.x, z.x), sum(x.y, y.y, z.y), sum(x.z, y.z, z.z)};
}

}  // namespace game
