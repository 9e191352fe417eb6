#pragma once

#include "player/occlusion/object_occludee.h"

namespace game {

class BipedMap;
class SkinnedMeshLodGroup;

// Whether the player sees a ragdoll: by its mesh, its head, hands, calves and belly.
class RagdollOcclusionController : public ObjectOccludee {
public:
    // Registers the ragdoll at OcclusionControl for as long as it lives.
    void PreInitialize() override;
    Box GetBounds() override;

protected:
    void AddHitPoints(Vector3 viewerPosition, std::vector<Vector3>& points) override;

private:
    Ref<BipedMap> bipedMap;
    Ref<SkinnedMeshLodGroup> lodGroup;
};

}  // namespace game
