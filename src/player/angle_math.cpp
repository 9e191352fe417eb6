/*
 * Works out differences, blends and signs of angles without any state of its own. The vector
 * functions build on the scalar ones: how AngleDelta settles ties reaches AngleDeltas too, while
 * LerpAngles rests on DeltaAngle instead.
 */
#include "player/angle_math.h"

#include <cmath>

#include "engine/maths/maths.h"

namespace game {

float AngleMath::AngleDelta(float a, float b) {
    const float direct = a - b;
    const float less = a - (b + 360);
    const float more = a - (b - 360);
    if (std::abs(less) < std::abs(direct) && std::abs(less) < std::abs(more)) return less;
    if (std::abs(direct) < std::abs(less) && std::abs(direct) < std::abs(more)) return direct;
    if (std::abs(more) < std::abs(direct) && std::abs(more) < std::abs(less)) return more;
    // Reached when two candidates are equally near, since each test above is strict: for 190 and
    // 10, direct is 180 and less is -180, so neither wins.
    return 0;
}

Vector3 AngleMath::AngleDeltas(Vector3 a, Vector3 b) {
    return {AngleDelta(a.x, b.x), AngleDelta(a.y, b.y), AngleDelta(a.z, b.z)};
}

Vector3 AngleMath::LerpAngles(Vector3 from, Vector3 to, float t) {
    const Vector3 way{DeltaAngle(from.x, to.x), DeltaAngle(from.y, to.y), DeltaAngle(from.z, to.z)};
    return from + way * Clamp01(t);
}

TransformTR AngleMath::LerpTR(const TransformTR& from, const TransformTR& to, float t) {
    return {Vector3::Lerp(from.pos, to.pos, t), LerpAngles(from.rot, to.rot, t)};
}

float AngleMath::SignedAngle(Vector3 from, Vector3 to, Vector3 axis) {
    const float angle = Vector3::Angle(from, to);
    // The sign comes from the side on which the cross product lies: (1, 0, 0) to (0, 1, 0) gives
    // (0, 0, 1), at 0 degrees from that same axis, so the result is -90.
    return Vector3::Angle(axis, Vector3::Cross(from, to)) > 90 ? angle : -angle;
}

float AngleMath::SignedAngle(Vector2 from, Vector2 to) {
    return SignedAngle({from.x, 0, from.y}, {to.x, 0, to.y}, Vector3::Up);
}

void AngleMath::ReadLocalPose(const Object& object, TransformTRS& record) {
    record.pos = object.LocalPosition();
    record.rot = object.LocalAngles();
}

}  // namespace game
