/*
 * Finds lengths, directions and angles of vectors in a plane and in space. The two types share the
 * templates for normalizing and for angles, so they treat near-zero vectors alike.
 */
#include "engine/maths/vector.h"

#include <algorithm>
#include <cmath>

#include "engine/maths/maths.h"

namespace game {

namespace {

template <class V>
V NormalizedVector(V v) {
    const float length = v.Length();
    // A not-a-number length fails the comparison and gives zero as well.
    return length > 1e-5f ? v / length : V{};
}

template <class V>
float AngleBetween(V a, V b) {
    const float lengths = std::sqrt(a.LengthSquared() * b.LengthSquared());
    if (lengths < 1e-15f) return 0;
    // Rounding can carry the quotient just past 1 for parallel vectors, and acos would then give
    // not-a-number.
    return float(std::acos(double(Clamp(V::Dot(a, b) / lengths, -1, 1)))) * RadiansToDegrees;
}

}  // namespace

float Vector2::Length() const {
    return std::sqrt(LengthSquared());
}
Vector2 Vector2::Normalized() const {
    return NormalizedVector(*this);
}
bool Vector2::IsFinite() const {
    return std::isfinite(x) && std::isfinite(y);
}
Vector2 Vector2::Lerp(Vector2 a, Vector2 b, float t) {
    return a + (b - a) * Clamp01(t);
}
float Vector2::Angle(Vector2 a, Vector2 b) {
    return AngleBetween(a, b);
}

float Vector3::Length() const {
    return std::sqrt(LengthSquared());
}
Vector3 Vector3::Normalized() const {
    return NormalizedVector(*this);
}
bool Vector3::IsFinite() const {
    return std::isfinite(x) && std::isfinite(y) && std::isfinite(z);
}
Vector3 Vector3::Lerp(Vector3 a, Vector3 b, float t) {
    return a + (b - a) * Clamp01(t);
}
float Vector3::Angle(Vector3 a, Vector3 b) {
    return AngleBetween(a, b);
}

}  // namespace game
