#pragma once

#include <cstdint>

#include "engine/maths/vector.h"

namespace game {

inline constexpr float DegreesToRadians = 0.0174532924f;
inline constexpr float RadiansToDegrees = 57.29578f;

float Clamp(float value, float low, float high);
inline float Clamp01(float value) {
    return Clamp(value, 0, 1);
}
// t is clamped to 0..1.
float Lerp(float from, float to, float t);

// abs(a - b) < max(1e-6 * max(abs a, abs b), 8 smallest denormals).
bool Approximately(float a, float b);

// Toward zero. Finite values beyond the range saturate, either infinity gives the smallest integer,
// not-a-number 0.
int32_t ToInt(float value);
int32_t ToInt(double value);
// Nearest, halves to even; then as ToInt.
int32_t RoundToInt(float value);
// Nearest, halves away from zero.
double RoundAwayFromZero(double value);
// Remainder into [0, length).
float Repeat(float value, float length);
// The shortest way from one angle to the other, -180 to 180 degrees.
float DeltaAngle(float from, float to);

// An axis-aligned box.
struct Box {
    Vector3 centre;
    Vector3 halfSize;

    Vector3 Minimum() const { return centre - halfSize; }
    Vector3 Maximum() const { return centre + halfSize; }
    // Tested per axis, borders included.
    bool Contains(Vector3 point) const;
    void Include(Vector3 point);
};

// Lengths at the edges of a rectangle.
struct Sides {
    float left = 0;
    float top = 0;
    float right = 0;
    float bottom = 0;
};

// A rectangle in a plane; y grows upward.
struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    bool operator==(const Rect&) const = default;
    float Right() const { return x + width; }
    float Top() const { return y + height; }
    Vector2 Centre() const { return {x + width / 2, y + height / 2}; }
    Vector2 Size() const { return {width, height}; }
    bool Contains(Vector2 point) const {
        return point.x >= x && point.x < x + width && point.y >= y && point.y < y + height;
    }
};

}  // namespace game
