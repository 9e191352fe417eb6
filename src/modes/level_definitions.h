#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "modes/level_definition.h"

namespace game {

// The levels that can be played, in the order of their files. One without a scene, or with a side that nobody
// can play, is left out with an error in the log.
struct LevelDefinitions {
    static std::vector<Ref<LevelDefinition>> GetLevels();
    // The levels on which the mode is played.
    static std::vector<Ref<LevelDefinition>> GetLevels(std::string_view gameMode);
    static std::vector<Ref<LevelDefinition>> GetLevels(const std::vector<std::string>& levelNames);
    // Any level of the mode. InvalidOperationException when it has none.
    static Ref<LevelDefinition> GetRandomLevel(std::string_view gameMode);
    // A level by its name, which may come from another client. ResourceNotFoundException when there is no
    // such level, ArgumentException when it can't be played.
    static Ref<LevelDefinition> GetLevel(std::string_view name);
    static bool IsValid(const LevelDefinition& definition);
};

}  // namespace game
