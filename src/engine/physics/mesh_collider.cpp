#include "engine/physics/mesh_collider.h"

#include <functional>
#include <string_view>
#include <unordered_map>

#include "engine/base/client.h"
#include "engine/physics/collider_shape.h"
#include "engine/physics/held_mesh.h"

namespace game {

REGISTER_CLASS(MeshCollider);

namespace {

// Convex hulls by a sum of their points, for as long as a collider has them.
constinit ClientLocal<std::unordered_map<size_t, std::weak_ptr<const TriangleMesh>>> hulls;

// Working one out takes a good part of a frame, and the same weapon is dropped again and again.
std::shared_ptr<const TriangleMesh> HullOf(const std::vector<Vector3>& points) {
    const std::string_view bytes{reinterpret_cast<const char*>(points.data()),
                                 points.size() * sizeof(Vector3)};
    std::weak_ptr<const TriangleMesh>& known = (*hulls)[std::hash<std::string_view>()(bytes)];
    std::shared_ptr<const TriangleMesh> hull = known.lock();
    if (!hull) known = hull = TriangleMesh::MakeHull(points);
    return hull;
}

}  // namespace

void MeshCollider::SetMesh(const Ref<MeshSurface>& value) {
    _mesh = value;
    MarkChanged();
}

void MeshCollider::SetConvex(bool value) {
    _convex = value;
    MarkChanged();
}

void MeshCollider::FillShape(ColliderShape& shape) {
    if (!_mesh) _mesh = HeldMesh(GetObject());
    if (!_mesh) return;
    shape.mesh = _convex ? HullOf(_mesh->Vertices())
                         : std::make_shared<TriangleMesh>(_mesh->Vertices(), _mesh->Triangles());
    if (!shape.mesh->IsEmpty()) shape.kind = ColliderShape::Kind::Mesh;
}

void MeshCollider::VisitFields(FieldVisitor& visit) {
    Collider::VisitFields(visit);
    visit(FIELD(_mesh));
    visit(FIELD(_convex));
}

}  // namespace game
