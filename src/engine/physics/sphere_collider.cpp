#include "engine/physics/sphere_collider.h"

#include <algorithm>

#include "engine/physics/collider_shape.h"
#include "engine/physics/held_mesh.h"

namespace game {

REGISTER_CLASS(SphereCollider);

void SphereCollider::TakeMesh() {
    if (_radius >= 0) return;
    _radius = 0.5f;
    if (const Ref<MeshSurface> mesh = HeldMesh(GetObject())) {
        const Box box = BoundsOf(*mesh);
        _centre = box.centre;
        _radius = std::max({box.halfSize.x, box.halfSize.y, box.halfSize.z});
    }
}

Vector3 SphereCollider::Centre() {
    TakeMesh();
    return _centre;
}

void SphereCollider::SetCentre(Vector3 value) {
    TakeMesh();
    _centre = value;
    MarkChanged();
}

float SphereCollider::Radius() {
    TakeMesh();
    return _radius;
}

void SphereCollider::SetRadius(float value) {
    TakeMesh();
    _radius = std::abs(value);
    MarkChanged();
}

void SphereCollider::FillShape(ColliderShape& shape) {
    TakeMesh();
    shape.kind = ColliderShape::Kind::Sphere;
    shape.centre = _centre;
    shape.radius = _radius;
}

void SphereCollider::VisitFields(FieldVisitor& visit) {
    Collider::VisitFields(visit);
    visit(FIELD(_centre));
    visit(FIELD(_radius));
}

}  // namespace game
