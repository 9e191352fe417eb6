#pragma once

#include <string>
#include <vector>

#include "core/pools/keyed_object_pool.h"
#include "core/world/skinned_mesh_lod_group.h"
#include "modes/player_characters.h"
#include "player/arms_material.h"
#include "player/player_controller.h"

namespace game {

// The bodies and arms of one player object.
struct PlayerLodGroups {
    Ref<SkinnedMeshLodGroup> characterLodGroup;
    Ref<SkinnedMeshLodGroup> armsLodGroup;
};

// The object pool of the players of one side by skin, of which all have the same arms.
class PlayerPool
    : public KeyedObjectPool<std::string, Ref<PlayerController>, Ref<BipedMap>, PlayerLodGroups> {
public:
    PlayerPool(Ref<PlayerController> playerTemplate, const std::string& arms,
               const PlayerCharacters& characters, int countPerSkin,
               const std::vector<const ClassInfo*>& controllerTypes);

    // A skin that has an object to spare; any at all when none has.
    std::string GetFreeSkin() const;
    const std::vector<std::string>& Skins() const { return characters.Skins(); }
    // Called after the video settings have changed.
    void RefreshLods();

protected:
    std::map<std::string, Ref<BipedMap>> LoadTemplates() override;
    PooledInstance Create(const std::string& skin, Ref<BipedMap>& character) override;
    void SetupTemplate(Ref<BipedMap>& character) override {}
    void SetupTemplates() override;
    void SetupInstance(const Ref<PlayerController>& player, PlayerLodGroups& lodGroups,
                       Ref<BipedMap>& character) override;

private:
    const Ref<PlayerController> playerTemplate;
    const std::string arms;
    const PlayerCharacters characters;
    const std::vector<const ClassInfo*> controllerTypes;
    Ref<BipedMap> armsTemplate;
    Ref<ArmsMaterial> armsMaterial;
    std::vector<PlayerLodGroups> lodGroups;
};

}  // namespace game
