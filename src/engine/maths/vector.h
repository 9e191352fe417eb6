#pragma once

namespace game {

// A vector in a plane; Vector3 is one in space. The world is left-handed: x right, y up, z forward.
// Everything is single precision, and each product is rounded before it is used, because clients compare and
// send the results.

struct Vector2 {
    float x = 0;
    float y = 0;

    friend Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
    friend Vector2 operator*(Vector2 a, float k) { return {a.x * k, a.y * k}; }
    friend Vector2 operator*(float k, Vector2 a) { return a * k; }
    friend Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
    friend Vector2 operator/(Vector2 a, float k) { return {a.x / k, a.y / k}; }
    friend Vector2 operator/(Vector2 a, Vector2 b) { return {a.x / b.x, a.y / b.y}; }
    Vector2 operator-() const { return {-x, -y}; }
    Vector2& operator+=(Vector2 b) { return *this = *this + b; }
    Vector2& operator-=(Vector2 b) { return *this = *this - b; }
    Vector2& operator*=(float k) { return *this = *this * k; }
    bool operator==(const Vector2&) const = default;

    float Length() const;
    float LengthSquared() const { return x * x + y * y; }
    // Zero when the length is 1e-5 or less.
    Vector2 Normalized() const;
    // No infinity and no "not a number" in it: what other clients send may be either.
    bool IsFinite() const;

    static float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
    static float Distance(Vector2 a, Vector2 b) { return (a - b).Length(); }
    // t is clamped to 0..1.
    static Vector2 Lerp(Vector2 a, Vector2 b, float t);
    // Degrees, 0 to 180; 0 when either is about zero.
    static float Angle(Vector2 a, Vector2 b);
};

struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;

    friend Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend Vector3 operator*(Vector3 a, float k) { return {a.x * k, a.y * k, a.z * k}; }
    friend Vector3 operator*(float k, Vector3 a) { return a * k; }
    // Axis by axis.
    friend Vector3 operator*(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    friend Vector3 operator/(Vector3 a, float k) { return {a.x / k, a.y / k, a.z / k}; }
    Vector3 operator-() const { return {-x, -y, -z}; }
    Vector3& operator+=(Vector3 b) { return *this = *this + b; }
    Vector3& operator-=(Vector3 b) { return *this = *this - b; }
    Vector3& operator*=(float k) { return *this = *this * k; }
    bool operator==(const Vector3&) const = default;

    float Length() const;
    float LengthSquared() const { return x * x + y * y + z * z; }
    // Zero when the length is 1e-5 or less.
    Vector3 Normalized() const;
    bool IsFinite() const;
    Vector2 XY() const { return {x, y}; }

    static float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
    // Left-handed: Cross(Right, Up) is Forward.
    static Vector3 Cross(Vector3 a, Vector3 b) {
        return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
    }
    static float Distance(Vector3 a, Vector3 b) { return (a - b).Length(); }
    // t is clamped to 0..1.
    static Vector3 Lerp(Vector3 a, Vector3 b, float t);
    // Degrees, 0 to 180; 0 when either is about zero.
    static float Angle(Vector3 a, Vector3 b);

    static const Vector3 Zero, One, Right, Up, Forward;
};

inline constexpr Vector3 Vector3::Zero{0, 0, 0};
inline constexpr Vector3 Vector3::One{1, 1, 1};
inline constexpr Vector3 Vector3::Right{1, 0, 0};
inline constexpr Vector3 Vector3::Up{0, 1, 0};
inline constexpr Vector3 Vector3::Forward{0, 0, 1};

struct Vector4 {
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 0;
    bool operator==(const Vector4&) const = default;
};

}  // namespace game
