#pragma once

#include <cmath>

#include "engine/maths/maths.h"
#include "engine/objects/object.h"

namespace game {

// Around a box that stands in an object's own space.
inline Box BoundsInWorld(const Box& box, const Object& object) {
    const Quaternion rotation = object.Rotation();
    const Vector3 half = box.halfSize * object.Scale();
    const Vector3 x = rotation * Vector3{half.x, 0, 0};
    const Vector3 y = rotation * Vector3{0, half.y, 0};
    const Vector3 z = rotation * Vector3{0, 0, half.z};
    const auto sum = [](float a, float b, float c) { return std::abs(a) + std::abs(b) + std::abs(c); };
    return {object.PointToWorld(box.centre), {sum(x.x, y.x, z.x), sum(x.y, y.y, z.y), sum(x.z, y.z, z.z)}};
}

}  // namespace game
