#include "engine/physics/capsule_collider.h"

#include <algorithm>
#include <cmath>

#include "engine/physics/collider_shape.h"

namespace game {

REGISTER_CLASS(CapsuleCollider);

void CapsuleCollider::SetCentre(Vector3 value) {
    _centre = value;
    MarkChanged();
}

void CapsuleCollider::SetDirection(int value) {
    _direction = value;
    MarkChanged();
}

void CapsuleCollider::SetRadius(float value) {
    _radius = std::abs(value);
    MarkChanged();
}

void CapsuleCollider::SetHeight(float value) {
    _height = value;
    MarkChanged();
}

void CapsuleCollider::FillShape(ColliderShape& shape) {
    shape.kind = ColliderShape::Kind::Capsule;
    shape.centre = _centre;
    shape.direction = std::clamp(_direction, 0, 2);
    shape.radius = _radius;
    shape.height = _height;
}

void CapsuleCollider::VisitFields(FieldVisitor& visit) {
    Collider::VisitFields(visit);
    visit(FIELD(_centre));
    visit(FIELD(_direction));
    visit(FIELD(_radius));
    visit(FIELD(_height));
}

}  // namespace game
