#include "engine/physics/mesh_collider.h"

#include "engine/physics/collider_shape.h"
#include "engine/physics/held_mesh.h"

namespace game {

REGISTER_CLASS(MeshCollider);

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
    shape.mesh = _convex ? TriangleMesh::MakeHull(_mesh->Vertices())
                         : std::make_shared<TriangleMesh>(_mesh->Vertices(), _mesh->Triangles());
    if (!shape.mesh->IsEmpty()) shape.kind = ColliderShape::Kind::Mesh;
}

void MeshCollider::VisitFields(FieldVisitor& visit) {
    Collider::VisitFields(visit);
    visit(FIELD(_mesh));
    visit(FIELD(_convex));
}

}  // namespace game
