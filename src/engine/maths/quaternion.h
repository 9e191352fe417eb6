#pragma once

#include "engine/maths/vector.h"

namespace game {

// A rotation as a unit quaternion. Angles are degrees; positive yaw turns right, positive pitch looks down.
struct Quaternion {
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 1;

    // a * b turns by b first: on the right it spins in the object's own frame, on the left in the parent's.
    friend Quaternion operator*(const Quaternion& a, const Quaternion& b);
    friend Vector3 operator*(const Quaternion& rotation, Vector3 point);
    bool operator==(const Quaternion&) const = default;

    Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Quaternion Normalized() const;

    // From Euler angles: turns about z, then x, then y, so that yaw is outermost.
    static Quaternion Euler(Vector3 angles);
    static Quaternion Euler(float x, float y, float z) { return Euler({x, y, z}); }
    // Euler angles, each in [0, 360).
    Vector3 EulerAngles() const;

    static Quaternion AngleAxis(float angle, Vector3 axis);
    // Forward along the direction, with up as a hint; defined also when the two are parallel. A direction of
    // about zero gives the identity: callers that keep their old rotation then test for it.
    static Quaternion LookRotation(Vector3 forward, Vector3 up = Vector3::Up);
    static Quaternion FromTo(Vector3 from, Vector3 to);
    // Interpolates along the shorter way; t is clamped to 0..1.
    static Quaternion Lerp(const Quaternion& a, const Quaternion& b, float t);
    // Degrees between two rotations, 0 to 180.
    static float Angle(const Quaternion& a, const Quaternion& b);
};

}  // namespace game
