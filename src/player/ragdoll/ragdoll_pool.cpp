#include "player/ragdoll/ragdoll_pool.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "core/world/component_extensions.h"
#include "player/player_resources.h"
#include "player/ragdoll/ragdoll_parameters.h"

namespace game {

RagdollPool::RagdollPool(const PlayerCharacters& characters, int countPerSkin,
                         const RagdollSettings& settings)
    : characters(characters),
      settings(settings),
      ragdollRig(ResourceLoader::Load<BipedMap>(ResourcePaths::RagdollTemplatePath)),
      parameters(ResourceLoader::Load<RagdollParameters>(ResourcePaths::RagdollParametersPath)) {
    Init(countPerSkin);
}

void RagdollPool::Return(const Ref<RagdollController>& ragdoll) {
    KeyedObjectPool::Return(ragdoll);
    ragdoll->OnReturnToPool();
}

std::map<std::string, Ref<BipedMap>> RagdollPool::LoadTemplates() {
    return PlayerResources::LoadCharacters(characters);
}

RagdollPool::PooledInstance RagdollPool::Create(const std::string& skin, Ref<BipedMap>& character) {
    const Ref<Object> object = character->GetObject().Clone();
    object->SetName("Ragdoll(" + skin + ")");
    const Ref<RagdollController> ragdoll = object->Add<RagdollController>();
    ragdoll->PreInitialize(ragdollRig, parameters, settings);
    ragdoll->OnReturnToPool();
    return {ragdoll, GetRequiredComponent<SkinnedMeshLodGroup>(*object)};
}

void RagdollPool::SetupInstance(const Ref<RagdollController>& ragdoll, Ref<SkinnedMeshLodGroup>& lodGroup,
                                Ref<BipedMap>& character) {
    lodGroup->RefreshLod();
}

}  // namespace game
