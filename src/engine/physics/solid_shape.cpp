#include "engine/physics/solid_shape.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btCompoundShape.h>
#include <BulletCollision/CollisionShapes/btConvexHullShape.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>
#include <LinearMath/btConvexHullComputer.h>

#include "engine/physics/bullet_convert.h"
#include "engine/physics/collider_shape.h"

namespace game {

namespace {

constexpr float pi = 3.14159265f;
// Hulls are shrunk by this and get it back as a round skin, which makes their contacts steady.
constexpr float hullSkin = 0.01f;
// Metres below the surface of a mesh that stop what has got in there.
constexpr double deepestSlab = 1;

// How far it is from a point of the surface, going inward, to the other side of the mesh; the reach at most.
// All in the mesh's own space, scale included.
double Thickness(const ColliderShape& shape, const Double3& start, const Double3& inward, double reach) {
    const Double3 unscale(1 / shape.scale.x, 1 / shape.scale.y, 1 / shape.scale.z);
    const std::vector<Vector3>& vertices = shape.mesh->Vertices();
    shape.mesh->EachAlong(RaySlabs(start * unscale, inward * unscale), reach,
                          [&](const TriangleMesh::Triangle& triangle) {
                              const Double3 a = Double3(vertices[triangle.corners[0]]) * shape.scale;
                              const Double3 ab = Double3(vertices[triangle.corners[1]]) * shape.scale - a;
                              const Double3 ac = Double3(vertices[triangle.corners[2]]) * shape.scale - a;
                              const Double3 across = Cross(ab, ac);
                              const double facing = -Dot(inward, across);
                              if (facing == 0) return;
                              const Double3 gap = start - a;
                              const double distance = Dot(gap, across) / facing;
                              // The triangle that it starts from, and its neighbours in the same plane, don't
                              // count.
                              if (distance < 1e-4 || distance > reach) return;
                              const Double3 turn = Cross(gap, inward);
                              const double v = Dot(turn, ac) / facing;
                              const double w = -Dot(turn, ab) / facing;
                              if (v >= 0 && w >= 0 && v + w <= 1) reach = distance;
                          });
    return reach;
}

}  // namespace

SolidShape::SolidShape(const ColliderShape& from, bool convex) {
    const Double3& half = from.halfLengths;
    const float radius = float(from.worldRadius);
    switch (from.kind) {
        case ColliderShape::Kind::None:
            break;
        case ColliderShape::Kind::Box:
            shape = std::make_unique<btBoxShape>(ToBullet(half));
            volume = float(8 * half.x * half.y * half.z);
            break;
        case ColliderShape::Kind::Sphere:
            shape = std::make_unique<btSphereShape>(radius);
            volume = 4 * pi / 3 * radius * radius * radius;
            break;
        case ColliderShape::Kind::Capsule: {
            const float line = float((from.to - from.from).Length());
            if (from.direction == 0) shape = std::make_unique<btCapsuleShapeX>(radius, line);
            if (from.direction == 1) shape = std::make_unique<btCapsuleShape>(radius, line);
            if (from.direction == 2) shape = std::make_unique<btCapsuleShapeZ>(radius, line);
            volume = pi * radius * radius * (line + 4 * radius / 3);
            break;
        }
        case ColliderShape::Kind::Mesh: {
            volume = float(8 * half.x * half.y * half.z);
            if (!convex && !from.mesh->IsConvex()) {
                BuildPieces(from);
                break;
            }
            std::vector<Vector3> points;
            for (const Vector3& vertex : from.mesh->Vertices()) {
                points.push_back((Double3(vertex) * from.scale).ToVector());
            }
            btConvexHullComputer computer;
            const float skin =
                computer.compute(&points[0].x, sizeof(Vector3), int(points.size()), hullSkin, 0.5f);
            auto hull = std::make_unique<btConvexHullShape>();
            for (int i = 0; i < computer.vertices.size(); ++i) hull->addPoint(computer.vertices[i], false);
            hull->recalcLocalAabb();
            hull->setMargin(std::max(skin, 0.001f));
            shape = std::move(hull);
            break;
        }
    }
}

// Bodies fall through triangles, which have nothing behind them. So each is a slab that reaches below its
// surface, but never out of the other side of the mesh.
void SolidShape::BuildPieces(const ColliderShape& from) {
    auto whole = std::make_unique<btCompoundShape>();
    const std::vector<Vector3>& vertices = from.mesh->Vertices();
    for (const TriangleMesh::Triangle& triangle : from.mesh->Triangles()) {
        Double3 corners[3];
        for (int i = 0; i < 3; ++i) corners[i] = Double3(vertices[triangle.corners[i]]) * from.scale;
        if (from.scale.x * from.scale.y * from.scale.z < 0) std::swap(corners[1], corners[2]);
        const Double3 outward = Cross(corners[1] - corners[0], corners[2] - corners[0]).Normalized();
        if (outward.LengthSquared() == 0) continue;
        const Double3 middle = (corners[0] + corners[1] + corners[2]) * (1.0 / 3);
        double depth = deepestSlab;
        for (const Double3& corner : corners) {
            depth = Thickness(from, corner + (middle - corner) * 0.1, outward * -1.0, depth);
        }
        auto slab = std::make_unique<btConvexHullShape>();
        for (const Double3& corner : corners) {
            slab->addPoint(ToBullet(corner), false);
            slab->addPoint(ToBullet(corner - outward * depth), false);
        }
        slab->recalcLocalAabb();
        slab->setMargin(0.001f);
        whole->addChildShape(btTransform::getIdentity(), slab.get());
        pieces.push_back(std::move(slab));
    }
    shape = std::move(whole);
}

SolidShape::~SolidShape() = default;

}  // namespace game
