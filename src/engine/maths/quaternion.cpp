/*
 * Composes, applies, builds and blends rotations. Euler angles are built up from AngleAxis turns;
 * LookRotation works from a direction and hands the case where it runs along the hint to FromTo.
 * Applying a rotation and reading its angles assume unit length, which the product doesn't
 * restore, so long chains of products need Normalized.
 */
#include "engine/maths/quaternion.h"

#include <cmath>

#include "engine/maths/maths.h"

namespace game {

Quaternion operator*(const Quaternion& a, const Quaternion& b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

// Equals rotation * point * inverse for a unit quaternion, at the cost of two cross products; the
// doubled turn carries the factor 2 of both terms.
Vector3 operator*(const Quaternion& rotation, Vector3 point) {
    const Vector3 axis{rotation.x, rotation.y, rotation.z};
    const Vector3 turn = Vector3::Cross(axis, point) * 2;
    return point + turn * rotation.w + Vector3::Cross(axis, turn);
}

Quaternion Quaternion::Normalized() const {
    const float length = std::sqrt(x * x + y * y + z * z + w * w);
    return length < 1e-10f ? Quaternion() : Quaternion{x / length, y / length, z / length, w / length};
}

Quaternion Quaternion::AngleAxis(float angle, Vector3 axis) {
    const Vector3 unit = axis.Normalized();
    if (unit == Vector3::Zero) return {};
    const float half = angle * DegreesToRadians / 2;
    const float sine = std::sin(half);
    return {unit.x * sine, unit.y * sine, unit.z * sine, std::cos(half)};
}

Quaternion Quaternion::Euler(Vector3 angles) {
    return AngleAxis(angles.y, Vector3::Up) * AngleAxis(angles.x, Vector3::Right) *
           AngleAxis(angles.z, Vector3::Forward);
}

Vector3 Quaternion::EulerAngles() const {
    // The rotation's matrix is yaw * pitch * roll; its third column is the forward direction.
    const Vector3 forward = *this * Vector3::Forward;
    // Rounding may push the sine past 1, where asin gives not-a-number.
    const float sine = Clamp(-forward.y, -1, 1);
    Vector3 angles;
    angles.x = std::asin(sine) * RadiansToDegrees;
    // Near the poles forward.x and forward.z both shrink towards zero, and their atan2 would be
    // noise.
    if (std::abs(sine) < 0.999999f) {
        const Vector3 right = *this * Vector3::Right;
        const Vector3 up = *this * Vector3::Up;
        angles.y = std::atan2(forward.x, forward.z) * RadiansToDegrees;
        // Both heights are scaled by the cosine of the pitch, which is positive here and so
        // doesn't change the angle.
        angles.z = std::atan2(right.y, up.y) * RadiansToDegrees;
    } else {
        // Looking straight up or down, yaw and roll turn the same way: all of it is yaw.
        const Vector3 right = *this * Vector3::Right;
        angles.y = std::atan2(-right.z, right.x) * RadiansToDegrees;
    }
    return {Repeat(angles.x, 360), Repeat(angles.y, 360), Repeat(angles.z, 360)};
}

Quaternion Quaternion::LookRotation(Vector3 forward, Vector3 up) {
    const Vector3 z = forward.Normalized();
    if (z == Vector3::Zero) return {};
    // The order of the factors matters: swapped, x would point left and y down.
    Vector3 x = Vector3::Cross(up, z);
    if (x.LengthSquared() < 1e-10f) {
        // Along the hint itself: the turn that takes the forward axis there, without roll.
        return FromTo(Vector3::Forward, z);
    }
    x = x.Normalized();
    const Vector3 y = Vector3::Cross(z, x);
    // From the matrix with the columns x, y, z, by its largest diagonal term.
    const float trace = x.x + y.y + z.z;
    Quaternion q;
    // Each branch finds one component from s, which is four times it, and divides by s for the
    // others. Picking a large one keeps s at about 2 or more. Looking straight back, x.x = -1, y.y
    // = 1 and z.z = -1: the third branch gets s = 4 and gives (0, 1, 0, 0), a half turn about up.
    if (trace > 0) {
        const float s = std::sqrt(trace + 1) * 2;
        q = {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
    } else if (x.x > y.y && x.x > z.z) {
        const float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
        q = {s / 4, (y.x + x.y) / s, (z.x + x.z) / s, (y.z - z.y) / s};
    } else if (y.y > z.z) {
        const float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
        q = {(y.x + x.y) / s, s / 4, (z.y + y.z) / s, (z.x - x.z) / s};
    } else {
        const float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
        q = {(z.x + x.z) / s, (z.y + y.z) / s, s / 4, (x.y - y.x) / s};
    }
    return q.Normalized();
}

Quaternion Quaternion::FromTo(Vector3 from, Vector3 to) {
    const Vector3 a = from.Normalized();
    const Vector3 b = to.Normalized();
    const float cosine = Vector3::Dot(a, b);
    // Opposite directions have no cross product to turn about, so any axis across a will do; Right
    // steps in when a runs along Up.
    if (cosine < -0.999999f) {
        Vector3 axis = Vector3::Cross(Vector3::Up, a);
        if (axis.LengthSquared() < 1e-6f) axis = Vector3::Cross(Vector3::Right, a);
        return AngleAxis(180, axis);
    }
    const Vector3 axis = Vector3::Cross(a, b);
    // This is the wanted quaternion times twice the cosine of the half angle, so normalizing is
    // enough: at 90 degrees w goes from 1 to 0.707.
    return Quaternion{axis.x, axis.y, axis.z, 1 + cosine}.Normalized();
}

Quaternion Quaternion::Lerp(const Quaternion& a, const Quaternion& b, float t) {
    t = Clamp01(t);
    // A quaternion and its negative are the same rotation; the sign picks the one nearer to a.
    const float sign = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w < 0 ? -1.0f : 1.0f;
    return Quaternion{a.x + (b.x * sign - a.x) * t, a.y + (b.y * sign - a.y) * t,
                      a.z + (b.z * sign - a.z) * t, a.w + (b.w * sign - a.w) * t}
        .Normalized();
}

float Quaternion::Angle(const Quaternion& a, const Quaternion& b) {
    const float cosine = std::abs(a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w);
    // The dot is the cosine of half the angle between the rotations, hence the 2.
    return cosine > 0.999999f ? 0 : std::acos(Clamp(cosine, 0, 1)) * 2 * RadiansToDegrees;
}

}  // namespace game
