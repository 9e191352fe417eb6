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
    // Called once, on an object with the hat's mesh. It stays hidden.
    void PreInitialize(const Ref<SantaClauseManagerSettings>& settings);
    // Shows the hat there and pushes it. The direction may have any length; a zero one only lets it fall.
    void Throw(Vector3 position, const Quaternion& rotation, Vector3 direction);
    // Hides the hat: somebody wears it, or it is gone.
    void OnReturnToPool();
    Object& Transform() const { return GetObject(); }

    void OnPhysicsStep() override;

private:
    Ref<SantaClauseManagerSettings> settings;
    Ref<RigidBody> body;
    Ref<SphereCollider> collider;
    // Particles beside the hat, while it lies still.
    Ref<Object> restEffect;
    Ref<ObjectOcclusionController> occlusionController;
    // Where it was at the last step of the physics.
    Vector3 lastPosition;
};

}  // namespace game
