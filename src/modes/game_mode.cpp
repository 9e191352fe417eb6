#include "modes/game_mode.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "engine/assets/localization.h"

namespace game {

REGISTER_CLASS(GameMode);

void GameMode::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_controller));
    visit(FIELD(_soundBanks));
    visit(FIELD(_soundEvent));
}

void GameMode::OnLoad() {
    LocalizedName = GameModeUtils::GetLocalizedName(Name());
    if (LocalizedName.empty()) LocalizedName = Name();
    LocalizedDescription = GameModeUtils::GetLocalizedDescription(Name());
}

Ref<GameMode> GameModeUtils::Load(std::string_view name) {
    return ResourceLoader::Load<GameMode>(std::string(ResourcePaths::GameModesFolder) + "/" +
                                          std::string(name));
}

std::string GameModeUtils::GetLocalizedName(const std::string& name) {
    return Localization::Find("GameMode/" + name).value_or("");
}

std::string GameModeUtils::GetLocalizedDescription(const std::string& name) {
    return Localization::Find("GameMode/" + name + "Description").value_or("");
}

}  // namespace game
