#pragma once

#include "player/occlusion/object_occludee.h"

namespace game {

class Collider;

// The occludee of a plain object: it is as large as the collider beside it.
class ObjectOcclusionController : public ObjectOccludee {
public:
    // RequiredComponentException without a collider.
    void PreInitialize() override;
    Box GetBounds() override;

protected:
    // Adds the middle of the box and two opposite corners.
    void AddHitPoints(Vector3 viewerPosition, std::vector<Vector3>& points) override;

private:
    Ref<Collider> boundsCollider;
};

}  // namespace game
