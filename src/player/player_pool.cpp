#include "player/player_pool.h"

#include "core/assets/resource_loader.h"
#include "core/world/transform_hierarchy_util.h"
#include "engine/maths/random.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "player/biped_map.h"
#include "player/player_resources.h"

namespace game {

// Only the first-person camera sees it.
static constexpr int armsLayer = 8;

PlayerPool::PlayerPool(Ref<PlayerController> player, const std::string& arms,
                       const PlayerCharacters& characters, int countPerSkin,
                       const std::vector<const ClassInfo*>& controllerTypes)
    : playerTemplate(std::move(player)),
      arms(arms),
      characters(characters),
      controllerTypes(controllerTypes),
      armsTemplate(PlayerResources::LoadArms(arms)) {
    TransformHierarchyUtil::SetLayerRecursively(armsTemplate->GetObject(), armsLayer);
    Init(countPerSkin);
}

std::string PlayerPool::GetFreeSkin() const {
    std::vector<std::string> free;
    for (const auto& [skin, character] : templates) {
        if (!IsEmpty(skin)) free.push_back(skin);
    }
    const std::vector<std::string>& candidates = free.empty() ? Skins() : free;
    return candidates.at(Random::Range(0, int(candidates.size())));
}

void PlayerPool::RefreshLods() {
    for (const PlayerLodGroups& groups : lodGroups) {
        groups.armsLodGroup->RefreshLod();
        groups.characterLodGroup->RefreshLod();
    }
}

std::map<std::string, Ref<BipedMap>> PlayerPool::LoadTemplates() {
    return PlayerResources::LoadCharacters(characters);
}

PlayerPool::PooledInstance PlayerPool::Create(const std::string& skin, Ref<BipedMap>& character) {
    const Ref<Object> object = playerTemplate->GetObject().Clone();
    const Ref<BipedMap> armsRig = armsTemplate->GetObject().Clone()->Find<BipedMap>();
    const Ref<BipedMap> characterRig = character->GetObject().Clone()->Find<BipedMap>();
    for (const ClassInfo* type : controllerTypes) object->Add(*type);
    const Ref<PlayerController> player = object->Find<PlayerController>();
    player->PreInitialize(characterRig, armsRig);
    object->SetActive(false);
    lodGroups.push_back({characterRig->Find<SkinnedMeshLodGroup>(), armsRig->Find<SkinnedMeshLodGroup>()});
    return {player, lodGroups.back()};
}

void PlayerPool::SetupTemplates() {
    KeyedObjectPool::SetupTemplates();
    ResourceLoader::UnloadIfNotNull(armsMaterial);
    armsMaterial = PlayerResources::LoadArmsMaterial(arms);
}

void PlayerPool::SetupInstance(const Ref<PlayerController>& player, PlayerLodGroups& groups,
                               Ref<BipedMap>& character) {
    for (const Ref<SkinnedMeshRenderer>& renderer : groups.armsLodGroup->SkinnedMeshRenderers())
        renderer->SetSharedMaterial(armsMaterial->Material());
}

}  // namespace game
