#pragma once

#include "player/occlusion/object_occludee.h"

namespace game {

class Collider;

// The occludee of a dropped weapon: its collider.
class WeaponOcclusionController : public ObjectOccludee {
public:
    void PreInitialize() override;
    Box GetBounds() override;

protected:
    // Adds the middle and two corners, wherever it is seen from.
    void AddHitPoints(Vector3 viewerPosition, std::vector<Vector3>& points) override;

private:
    Ref<Collider> collider;
};

}  // namespace game
