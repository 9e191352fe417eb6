#pragma once

#include <memory>

#include "engine/physics/triangle_mesh.h"

namespace game {

class Object;

// The form of one collider: what it is in its object's own space, and where that is in the world.
struct ColliderShape {
    enum class Kind : uint8_t { None, Box, Sphere, Capsule, Mesh };

    // --- as described by the collider ---
    Kind kind = Kind::None;
    Vector3 centre;
    Vector3 halfSize;
    float radius = 0;
    // End to end.
    float height = 0;
    int direction = 1;
    std::shared_ptr<const TriangleMesh> mesh;

    // --- in the world, after Place ---
    // The middle of the shape; for a mesh the place of the object.
    Frame frame;
    // Lengths here have the object's scale in them.
    Double3 scale{1, 1, 1};
    Double3 halfLengths;
    double worldRadius = 0;
    // The line from end to end inside a capsule, in the world. A sphere has both ends in one place.
    Double3 from;
    Double3 to;
    Region bounds;

    void Place(const Object& object);
    // A capsule or a sphere: all points within a radius of a line.
    bool IsRound() const { return kind == Kind::Sphere || kind == Kind::Capsule; }
    // Whether there is something of the shape, at a place that exists.
    bool IsSomewhere() const { return kind != Kind::None && bounds.low.IsFinite() && bounds.high.IsFinite(); }

    // Where a ray enters from outside, in lengths of its direction, which has length 1. False, and nothing
    // changed, when it doesn't within the reach, or has started inside.
    bool CastRay(const Double3& origin, const Double3& direction, double& reach, Double3& normal) const;

    // The corners of a mesh's triangle in the world, clockwise as seen from the front.
    void Corners(const TriangleMesh::Triangle& triangle, Double3 (&corners)[3]) const;
    // The triangles that may reach into a region of the world.
    template <class F>
    void EachTriangle(const Region& region, F&& visit) const;

private:
    bool CastRayOnBox(const Double3& origin, const Double3& direction, double& reach, Double3& normal) const;
    bool CastRayOnRound(const Double3& origin, const Double3& direction, double& reach,
                        Double3& normal) const;
    bool CastRayOnMesh(const Double3& origin, const Double3& direction, double& reach, Double3& normal) const;
    Region ToMesh(const Region& region) const;
};

template <class F>
void ColliderShape::EachTriangle(const Region& region, F&& visit) const {
    mesh->EachIn(ToMesh(region), [&](const TriangleMesh::Triangle& triangle) {
        Double3 corners[3];
        Corners(triangle, corners);
        visit(corners);
    });
}

}  // namespace game
