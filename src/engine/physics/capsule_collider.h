#pragma once

#include "engine/physics/collider.h"

namespace game {

// A capsule that can be hit: a cylinder with round ends.
class CapsuleCollider : public Collider {
public:
    Vector3 Centre() const { return _centre; }
    void SetCentre(Vector3 value);
    // The axis along which the capsule lies: 0, 1, 2 for x, y, z.
    int Direction() const { return _direction; }
    void SetDirection(int value);
    float Radius() const { return _radius; }
    void SetRadius(float value);
    // End to end. Below the diameter it is a sphere.
    float Height() const { return _height; }
    void SetHeight(float value);

    void VisitFields(FieldVisitor& visit) override;

private:
    void FillShape(ColliderShape& shape) override;

    Vector3 _centre;
    int _direction = 1;
    float _radius = 0.5f;
    float _height = 1;
};

}  // namespace game
