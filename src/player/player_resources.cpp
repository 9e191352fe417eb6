#include "player/player_resources.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "core/world/skinned_mesh_lod_group.h"
#include "engine/text/split_text.h"
#include "modes/player_characters.h"
#include "player/arms_material.h"
#include "player/biped_map.h"
#include "player/player_controller.h"
#include "settings/video_settings_manager.h"

namespace game {

static Ref<BipedMap> LoadRig(const std::string& path) {
    const Ref<BipedMap> rig = ResourceLoader::Load<BipedMap>(path);
    if (!rig->Find<SkinnedMeshLodGroup>())
        throw ArgumentException(rig->GetObject().Name() + " does not contain SkinnedMeshLodGroup component");
    return rig;
}

static std::string ArmsPath(const std::string& arms) {
    return std::string(ResourcePaths::ArmsFolder) + "/" + arms + "/" + arms;
}

static const char* ArmsMaterialSuffix() {
    switch (VideoSettingsManager::Instance()->ShaderDetail()) {
        case QualityLevel::VeryHigh:
        case QualityLevel::High:
            return ResourcePaths::PbrMaterialSuffix;
        case QualityLevel::Medium:
            return ResourcePaths::BumpedSpecularMaterialSuffix;
        case QualityLevel::Low:
            return ResourcePaths::BumpedDiffuseMaterialSuffix;
        default:
            return ResourcePaths::DiffuseMaterialSuffix;
    }
}

PlayerResources::Id PlayerResources::ParseId(const std::string& id) {
    const std::vector<std::string> parts = SplitText(id, '_');
    const std::optional<Team> team = parts.size() == 2 ? ParseEnum<Team>(parts[0]) : std::nullopt;
    if (!team) throw InvalidOperationException("Invalid ID (" + id + ")");
    return {*team, parts[1]};
}

std::string PlayerResources::MakeId(Team team, const std::string& skin) {
    return ToText(team) + "_" + skin;
}

Ref<PlayerController> PlayerResources::LoadPlayerTemplate() {
    return ResourceLoader::Load<PlayerController>(ResourcePaths::PlayerTemplatePath);
}

Ref<BipedMap> PlayerResources::LoadArms(const std::string& arms) {
    return LoadRig(ArmsPath(arms));
}

Ref<ArmsMaterial> PlayerResources::LoadArmsMaterial(const std::string& arms) {
    return ResourceLoader::Load<ArmsMaterial>(ArmsPath(arms) + ArmsMaterialSuffix());
}

std::map<std::string, Ref<BipedMap>> PlayerResources::LoadCharacters(const PlayerCharacters& characters) {
    const std::string folder =
        std::string(ResourcePaths::CharactersFolder) + "/" + characters.Character() + "/";
    std::map<std::string, Ref<BipedMap>> rigs;
    for (const std::string& skin : characters.Skins()) rigs[skin] = LoadRig(folder + skin);
    return rigs;
}

}  // namespace game
