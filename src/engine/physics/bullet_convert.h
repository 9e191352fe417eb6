#pragma once

#include <LinearMath/btTransform.h>

#include "engine/physics/double3.h"

namespace game {

// The one place where the world's values become Bullet's and come back. The world is left-handed; the laws of
// motion are the same in a mirror, so that all numbers pass as they are.

inline btVector3 ToBullet(Vector3 v) {
    return {v.x, v.y, v.z};
}
inline btVector3 ToBullet(const Double3& v) {
    return ToBullet(v.ToVector());
}
inline btQuaternion ToBullet(const Quaternion& q) {
    return {q.x, q.y, q.z, q.w};
}
inline btTransform ToBullet(const Frame& frame) {
    const Vector3 x = frame.x.ToVector();
    const Vector3 y = frame.y.ToVector();
    const Vector3 z = frame.z.ToVector();
    return btTransform(btMatrix3x3(x.x, y.x, z.x, x.y, y.y, z.y, x.z, y.z, z.z), ToBullet(frame.origin));
}

inline Vector3 FromBullet(const btVector3& v) {
    return {v.x(), v.y(), v.z()};
}
inline Quaternion FromBullet(const btQuaternion& q) {
    return {q.x(), q.y(), q.z(), q.w()};
}

}  // namespace game
