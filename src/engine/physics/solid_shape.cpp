#include "engine/physics/solid_shape.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btConvexHullShape.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>
#include <BulletCollision/CollisionShapes/btTriangleMesh.h>
#include <LinearMath/btConvexHullComputer.h>

#include "engine/physics/bullet_convert.h"
#include "engine/physics/collider_shape.h"

namespace game {

namespace {

constexpr float pi = 3.14159265f;
// Hulls are shrunk by this and get it back as a round skin, which makes their contacts steady.
constexpr float hullSkin = 0.01f;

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
                triangles = std::make_unique<btTriangleMesh>();
                triangles->preallocateVertices(int(from.mesh->Triangles().size()) * 3);
                for (const TriangleMesh::Triangle& triangle : from.mesh->Triangles()) {
                    btVector3 corners[3];
                    for (int i = 0; i < 3; ++i) {
                        corners[i] =
                            ToBullet(Double3(from.mesh->Vertices()[triangle.corners[i]]) * from.scale);
                    }
                    triangles->addTriangle(corners[0], corners[1], corners[2]);
                }
                shape = std::make_unique<btBvhTriangleMeshShape>(triangles.get(), true);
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

SolidShape::~SolidShape() = default;

}  // namespace game
