#include "player/ragdoll/ragdoll_occlusion_controller.h"

#include "core/world/component_extensions.h"
#include "core/world/skinned_mesh_lod_group.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "player/biped_map.h"
#include "player/occlusion/occlusion_control.h"

namespace game {

void RagdollOcclusionController::PreInitialize() {
    ObjectOccludee::PreInitialize();
    bipedMap = GetRequiredComponent<BipedMap>(*this);
    lodGroup = GetRequiredComponent<SkinnedMeshLodGroup>(*this);
    OcclusionControl::Instance()->Register(Ref<ObjectOccludee>(this));
}

Box RagdollOcclusionController::GetBounds() {
    return lodGroup->GetSkinnedMeshRenderer()->Bounds();
}

void RagdollOcclusionController::AddHitPoints(Vector3 viewerPosition, std::vector<Vector3>& points) {
    const BipedMap& map = *bipedMap;
    for (const Ref<Object>& bone :
         {map.Head, map.LeftHand, map.RightHand, map.LeftCalf, map.RightCalf, map.Spine1})
        points.push_back(bone->Position());
}

}  // namespace game
