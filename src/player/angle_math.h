#pragma once

#include "core/records/transform_tr.h"

namespace game {

// Angles in degrees, as all clients must work them out alike: who is told from which side a hit came, and how
// poses between two snapshots look, depends on the ties and signs below.
struct AngleMath {
    // a - b, less or more one turn if that is nearer to zero. Exactly half a turn gives 0.
    static float AngleDelta(float a, float b);
    // AngleDelta for each axis.
    static Vector3 AngleDeltas(Vector3 a, Vector3 b);
    // Each axis the shorter way, not wrapped: from 0 toward 350 runs through -10. t is clamped to 0..1.
    static Vector3 LerpAngles(Vector3 from, Vector3 to, float t);
    static TransformTR LerpTR(const TransformTR& from, const TransformTR& to, float t);

    // Positive when the axis points away from Cross(from, to), which is a turn to the left about the up axis.
    // Parallel vectors give -0 or -180.
    static float SignedAngle(Vector3 from, Vector3 to, Vector3 axis);
    // Positive for a turn to the left, with y ahead and x to the right.
    static float SignedAngle(Vector2 from, Vector2 to);

    static Vector2 XZ(Vector3 v) { return {v.x, v.z}; }
    // Place and angles below the parent; the record keeps its scale.
    static void ReadLocalPose(const Object& object, TransformTRS& record);
};

}  // namespace game
