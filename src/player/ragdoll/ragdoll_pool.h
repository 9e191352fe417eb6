#pragma once

#include "core/pools/keyed_object_pool.h"
#include "core/world/skinned_mesh_lod_group.h"
#include "modes/player_characters.h"
#include "player/ragdoll/ragdoll_controller.h"

namespace game {

// The object pool of ragdolls of one side, by the skin of the character.
class RagdollPool
    : public KeyedObjectPool<std::string, Ref<RagdollController>, Ref<BipedMap>, Ref<SkinnedMeshLodGroup>> {
public:
    // Builds so many ragdolls for each skin.
    RagdollPool(const PlayerCharacters& characters, int countPerSkin, const RagdollSettings& settings);

    void Return(const Ref<RagdollController>& ragdoll) override;

protected:
    std::map<std::string, Ref<BipedMap>> LoadTemplates() override;
    PooledInstance Create(const std::string& skin, Ref<BipedMap>& character) override;
    void SetupTemplate(Ref<BipedMap>& character) override {}
    // Gives a ragdoll the level of detail that the video settings allow.
    void SetupInstance(const Ref<RagdollController>& ragdoll, Ref<SkinnedMeshLodGroup>& lodGroup,
                       Ref<BipedMap>& character) override;

private:
    const PlayerCharacters characters;
    const RagdollSettings settings;
    const Ref<BipedMap> ragdollRig;
    const Ref<RagdollParameters> parameters;
};

}  // namespace game
