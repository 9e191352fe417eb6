#pragma once

#include <cmath>

#include "engine/maths/quaternion.h"

namespace game {

// A vector in double precision, for queries: a shot goes on 0.0001 behind the surface it has pierced, also a
// kilometre from the origin, where a float has no such digits.
struct Double3 {
    double x = 0;
    double y = 0;
    double z = 0;

    Double3() = default;
    Double3(double x, double y, double z) : x(x), y(y), z(z) {}
    Double3(Vector3 v) : x(v.x), y(v.y), z(v.z) {}
    Vector3 ToVector() const { return {float(x), float(y), float(z)}; }

    friend Double3 operator+(const Double3& a, const Double3& b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend Double3 operator-(const Double3& a, const Double3& b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend Double3 operator*(const Double3& a, double k) { return {a.x * k, a.y * k, a.z * k}; }
    friend Double3 operator*(const Double3& a, const Double3& b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    Double3 operator-() const { return {-x, -y, -z}; }
    Double3& operator+=(const Double3& b) { return *this = *this + b; }

    double& operator[](int axis) { return axis == 0 ? x : axis == 1 ? y : z; }
    double operator[](int axis) const { return axis == 0 ? x : axis == 1 ? y : z; }

    bool IsFinite() const { return std::isfinite(x) && std::isfinite(y) && std::isfinite(z); }
    double LengthSquared() const { return x * x + y * y + z * z; }
    double Length() const { return std::sqrt(LengthSquared()); }
    // Zero for the zero vector.
    Double3 Normalized() const {
        const double length = Length();
        return length > 0 ? *this * (1 / length) : Double3();
    }
};

inline double Dot(const Double3& a, const Double3& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
inline Double3 Cross(const Double3& a, const Double3& b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

// A coordinate frame: a place and three axes.
struct Frame {
    Double3 origin;
    Double3 x{1, 0, 0};
    Double3 y{0, 1, 0};
    Double3 z{0, 0, 1};

    Frame() = default;
    Frame(const Double3& origin, const Double3& x, const Double3& y, const Double3& z)
        : origin(origin), x(x), y(y), z(z) {}
    Frame(Vector3 position, const Quaternion& rotation) : origin(position) {
        // Normalised here: a float quaternion is off by enough to matter.
        const double a = rotation.x, b = rotation.y, c = rotation.z, w = rotation.w;
        const double length = a * a + b * b + c * c + w * w;
        const double s = length > 0 ? 2 / length : 0;
        x = {1 - s * (b * b + c * c), s * (a * b + c * w), s * (a * c - b * w)};
        y = {s * (a * b - c * w), 1 - s * (a * a + c * c), s * (b * c + a * w)};
        z = {s * (a * c + b * w), s * (b * c - a * w), 1 - s * (a * a + b * b)};
    }

    // The x, y or z axis: 0, 1, 2.
    const Double3& Axis(int axis) const { return axis == 0 ? x : axis == 1 ? y : z; }

    Double3 TurnOut(const Double3& v) const { return x * v.x + y * v.y + z * v.z; }
    Double3 TurnIn(const Double3& v) const { return {Dot(x, v), Dot(y, v), Dot(z, v)}; }
    Double3 Out(const Double3& local) const { return origin + TurnOut(local); }
    Double3 In(const Double3& world) const { return TurnIn(world - origin); }
    // A frame that is given in this one, out in the world; and back.
    Frame Out(const Frame& f) const { return {Out(f.origin), TurnOut(f.x), TurnOut(f.y), TurnOut(f.z)}; }
    Frame In(const Frame& f) const { return {In(f.origin), TurnIn(f.x), TurnIn(f.y), TurnIn(f.z)}; }
};

}  // namespace game
