#pragma once

#include <memory>
#include <optional>

#include "engine/maths/maths.h"
#include "engine/objects/component.h"
#include "engine/physics/physics.h"

namespace game {

class PhysicsMaterial;
class RigidBody;
struct ColliderShape;
struct ColliderState;

// A shape that can be hit, touched and stood on. It follows its object, parents' scale and rotation included;
// alone it is part of the level, below a rigid body it is part of that body. Switching, moving and re-shaping
// it take effect for the very next query.
class Collider : public Component {
public:
    Collider();
    ~Collider() override;

    // A trigger stops nothing. It reports what enters and leaves it, see TriggerListener.
    bool IsTrigger() const { return _trigger; }
    void SetTrigger(bool value);
    const Ref<PhysicsMaterial>& Material() const { return _material; }
    void SetMaterial(const Ref<PhysicsMaterial>& value);

    // The box around it in the world, also while it is switched off.
    Box Bounds();
    // Casts a ray against this collider alone, whatever its layer. Nothing while it is switched off.
    std::optional<RayHit> CastRay(Vector3 origin, Vector3 direction, float length);
    // The rigid body that moves it: the one of its object or of the nearest parent that has one.
    Ref<RigidBody> Body() const;
    // The collider's form and place for the queries, brought up to date.
    const ColliderShape& Shape();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnMoved() override;
    void OnValidate() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    // Fills in what the shape is, in the object's own space. Asked again after MarkChanged.
    virtual void FillShape(ColliderShape& shape) = 0;
    void MarkChanged();

private:
    friend class CharacterMover;
    friend class ColliderTree;
    friend class Simulation;
    friend class TriggerReports;

    bool _trigger = false;
    Ref<PhysicsMaterial> _material;
    const std::unique_ptr<ColliderState> state;
};

}  // namespace game
