#include "player/player_trash.h"

#include "core/world/component_extensions.h"
#include "core/world/skinned_mesh_lod_group.h"
#include "engine/animation/animator.h"
#include "player/biped_map.h"

namespace game {

void PlayerTrash::Register(const Ref<BipedMap>& rig) {
    entries[rig.Get()] = {GetRequiredComponent<Animator>(*rig),
                          GetRequiredComponent<SkinnedMeshLodGroup>(*rig), rig->GetObject().Parent()};
}

void PlayerTrash::Drop(const Ref<BipedMap>& rig) {
    Move(rig, false);
}

void PlayerTrash::Return(const Ref<BipedMap>& rig) {
    Move(rig, true);
}

void PlayerTrash::Move(const Ref<BipedMap>& rig, bool isShown) {
    const auto found = entries.find(rig.Get());
    if (found == entries.end()) throw KeyNotFoundException(rig->Describe() + " is not registered");
    const Entry& entry = found->second;
    rig->GetObject().SetParent(isShown ? entry.parent : Ref<Object>(&GetObject()));
    entry.lodGroup->SetMeshRenderesEnabled(isShown);
    entry.animator->SetEnabled(isShown);
}

}  // namespace game
