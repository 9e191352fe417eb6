#pragma once

#include "engine/physics/collider.h"

namespace game {

// A sphere that can be hit. Until a radius is set it goes round its object's mesh; without a mesh the radius
// is 0.5.
class SphereCollider : public Collider {
public:
    Vector3 Centre();
    void SetCentre(Vector3 value);
    float Radius();
    void SetRadius(float value);

    void VisitFields(FieldVisitor& visit) override;

private:
    void FillShape(ColliderShape& shape) override;
    void TakeMesh();

    Vector3 _centre;
    // Below zero: not set yet.
    float _radius = -1;
};

}  // namespace game
