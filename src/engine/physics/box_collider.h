#pragma once

#include "engine/physics/collider.h"

namespace game {

// A box that can be hit. Until a size is set it takes the bounds of its object's mesh; without a mesh it is
// the unit cube.
class BoxCollider : public Collider {
public:
    Vector3 Centre();
    void SetCentre(Vector3 value);
    // The lengths of its edges.
    Vector3 Size();
    void SetSize(Vector3 value);

    void VisitFields(FieldVisitor& visit) override;

private:
    void FillShape(ColliderShape& shape) override;
    void TakeMesh();

    Vector3 _centre;
    // Below zero: not set yet.
    Vector3 _size{-1, -1, -1};
};

}  // namespace game
