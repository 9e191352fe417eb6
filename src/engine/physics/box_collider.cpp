#include "engine/physics/box_collider.h"

#include "engine/physics/collider_shape.h"
#include "engine/physics/held_mesh.h"

namespace game {

REGISTER_CLASS(BoxCollider);

void BoxCollider::TakeMesh() {
    if (_size.x >= 0) return;
    _size = Vector3::One;
    if (const Ref<MeshSurface> mesh = HeldMesh(GetObject())) {
        const Box box = BoundsOf(*mesh);
        _centre = box.centre;
        _size = box.halfSize * 2;
    }
}

Vector3 BoxCollider::Centre() {
    TakeMesh();
    return _centre;
}

void BoxCollider::SetCentre(Vector3 value) {
    TakeMesh();
    _centre = value;
    MarkChanged();
}

Vector3 BoxCollider::Size() {
    TakeMesh();
    return _size;
}

void BoxCollider::SetSize(Vector3 value) {
    TakeMesh();
    _size = {std::abs(value.x), std::abs(value.y), std::abs(value.z)};
    MarkChanged();
}

void BoxCollider::FillShape(ColliderShape& shape) {
    TakeMesh();
    shape.kind = ColliderShape::Kind::Box;
    shape.centre = _centre;
    shape.halfSize = _size / 2;
}

void BoxCollider::VisitFields(FieldVisitor& visit) {
    Collider::VisitFields(visit);
    visit(FIELD(_centre));
    visit(FIELD(_size));
}

}  // namespace game
