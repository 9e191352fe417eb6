#pragma once

#include "engine/physics/collider.h"

namespace game {

// A character controller: an upright capsule that code moves through the world. It slides along what it
// meets, climbs steps and stands on slopes. Placing its object is a teleport, without collision; the next
// move starts there.
//
// Queries and triggers see it like a capsule collider; rigid bodies don't.
class CharacterMover : public Collider {
public:
    // Moves the capsule by a displacement in metres, at once.
    void Move(Vector3 displacement);
    // Whether the last move ended on ground that can be stood on.
    bool IsGrounded() const { return grounded; }
    // What the last move really covered, per second of the frame.
    Vector3 Velocity() const { return velocity; }

    float Height() const { return _height; }
    void SetHeight(float value);
    Vector3 Centre() const { return _centre; }
    void SetCentre(Vector3 value);
    float Radius() const { return _radius; }

    void VisitFields(FieldVisitor& visit) override;

private:
    void FillShape(ColliderShape& shape) override;

    Vector3 _centre;
    float _height = 2;
    float _radius = 0.5f;
    // Degrees.
    float _slopeLimit = 45;
    float _stepHeight = 0.3f;

    Vector3 velocity;
    bool grounded = false;
};

}  // namespace game
