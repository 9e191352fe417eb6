#pragma once

#include <optional>
#include <vector>

#include "engine/base/ref.h"
#include "engine/maths/vector.h"
#include "engine/physics/layers.h"

namespace game {

class Collider;

// Where a query met a collider.
struct RayHit {
    Vector3 point;
    // The normal of the surface, towards the outside.
    Vector3 normal;
    // The distance from the start of the query.
    float distance = 0;
    Ref<Collider> collider;
};

// Ray casts, sphere casts and overlap queries against the colliders of the current client. Main thread only;
// units are metres and seconds.
//
// They see the world as it is at the call: whatever was moved, switched or re-shaped one line earlier counts,
// and costs only what has changed since the last query. Triggers are hit like solid colliders. Only surfaces
// that a query enters from outside are reported: never a collider that contains the start, nor the inner side
// of a mesh.
class Physics {
public:
    // The nearest hit within the length. The direction may have any length; a zero one hits nothing.
    static std::optional<RayHit> CastRay(Vector3 origin, Vector3 direction, float length,
                                         int mask = Layers::DefaultRays);
    // The nearest hit between two points.
    static std::optional<RayHit> CastLine(Vector3 from, Vector3 to, int mask = Layers::DefaultRays);
    // Casts a moving sphere. Colliders that it touches at the start are not reported.
    static std::optional<RayHit> CastSphere(Vector3 origin, float radius, Vector3 direction, float length,
                                            int mask = Layers::DefaultRays);
    // All colliders that a sphere touches or lies in, in no particular order.
    static std::vector<Ref<Collider>> OverlapSphere(Vector3 centre, float radius,
                                                    int mask = Layers::Everything);

    // The acceleration with which bodies fall: (0, -9.81, 0) unless set.
    static Vector3 Gravity();
    static void SetGravity(Vector3 value);
};

}  // namespace game
