/*
 * Finds levels in the levels folder and keeps back those that can't be played. The lists are built
 * on one another: GetLevels() loads the folder and drops what IsValid refuses, the other overloads
 * narrow that list through Filter, and GetRandomLevel picks from the list of a mode. GetLevel
 * loads a single path instead and throws where the lists would leave the level out. No list is
 * kept here between calls, so an invalid level is logged again with each new list.
 */
#include "modes/level_definitions.h"

#include <algorithm>

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "core/log/tagged_logger.h"
#include "core/pools/random_pick.h"

namespace game {

namespace {

template <class F>
std::vector<Ref<LevelDefinition>> Filter(F accepts) {
    std::vector<Ref<LevelDefinition>> levels = LevelDefinitions::GetLevels();
    // The predicate says what stays, so it is negated here. The order of the remaining levels
    // doesn't change.
    std::erase_if(levels, [&](const Ref<LevelDefinition>& level) { return !accepts(*level); });
    return levels;
}

// Compares whole names, case included: "defuse" doesn't match "Defuse".
bool Contains(const std::vector<std::string>& names, std::string_view name) {
    return std::find(names.begin(), names.end(), name) != names.end();
}

}  // namespace

std::vector<Ref<LevelDefinition>> LevelDefinitions::GetLevels() {
    auto levels = ResourceLoader::LoadAll<LevelDefinition>(ResourcePaths::LevelsFolder);
    std::erase_if(levels, [](const Ref<LevelDefinition>& level) { return !IsValid(*level); });
    return levels;
}

std::vector<Ref<LevelDefinition>> LevelDefinitions::GetLevels(std::string_view gameMode) {
    return Filter([&](const LevelDefinition& level) { return Contains(level.GameModes(), gameMode); });
}

// The result follows the order of the folder, not of the names. A name without a level is ignored,
// one given twice yields its level once, and an empty list yields nothing.
std::vector<Ref<LevelDefinition>> LevelDefinitions::GetLevels(const std::vector<std::string>& levelNames) {
    return Filter([&](const LevelDefinition& level) { return Contains(levelNames, level.Name()); });
}

Ref<LevelDefinition> LevelDefinitions::GetRandomLevel(std::string_view gameMode) {
    const auto levels = GetLevels(gameMode);
    // A mode that no level lists and a mode whose levels are all invalid both end here, before a
    // pick from nothing.
    if (levels.empty()) throw InvalidOperationException("There is no level for " + std::string(gameMode));
    return ArrayRandom::GetRandom(levels);
}

Ref<LevelDefinition> LevelDefinitions::GetLevel(std::string_view name) {
    // The name is joined as it came, so it is the loader that refuses one like "..", before
    // IsValid is asked.
    const std::string path = std::string(ResourcePaths::LevelsFolder) + "/" + std::string(name);
    Ref<LevelDefinition> level = ResourceLoader::Load<LevelDefinition>(path);
    if (!IsValid(*level)) throw ArgumentException(std::string(name) + " is not valid");
    return level;
}

// Logs one error with the first reason found, even when more is missing. Without a name for the
// scene, the characters aren't looked at.
bool LevelDefinitions::IsValid(const LevelDefinition& definition) {
    const char* reason = nullptr;
    if (definition.SceneName().empty()) {
        reason = ", SceneName is empty";
    } else if (definition.CtCharacters().Skins().empty()) {
        reason = ", CtCharacters is empty";
    } else if (definition.TrCharacters().Skins().empty()) {
        reason = ", TrCharacters is empty";
    }
    // The reasons begin with a comma to follow the name, as in "Invalid Half, SceneName is empty".
    if (reason) LoggerOf<LevelDefinitions>().Error("Invalid " + definition.Name() + reason);
    return !reason;
}

}  // namespace game
