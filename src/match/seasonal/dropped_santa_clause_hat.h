#pragma once

#include "engine/objects/component.h"

namespace game {

class ObjectOcclusionController;
class RigidBody;
class SantaClauseManagerSettings;
class SphereCollider;

// The hat while nobody wears it. Every client lets it fly by itself; the manager says when and from where.
// The radar shows it by its name.
class DroppedSantaClauseHat : public Component {
public:
    // Once, on an object with the hat's mesh. It stays hidden.
    void PreInitialize(const Ref<SantaClauseManagerSettings>& settings);
    // Shows it there and pushes it. The direction may have any length; a zero one only lets it fall.
    void Throw(Vector3 position, const Quaternion& rotation, Vector3 direction);
    // Somebody wears it, or it is gone.
    void OnReturnToPool();
    Object& Transform() const { return GetObject(); }

    void OnPhysicsStep() override;

private:
    Ref<SantaClauseManagerSettings> settings;
    Ref<RigidBody> body;
    Ref<SphereCollider> collider;
    // Beside it, while it lies still.
    Ref<Object> restEffect;
    Ref<ObjectOcclusionController> occlusionController;
    // At the last step of the physics.
    Vector3 lastPosition;
};

}  // namespace game
