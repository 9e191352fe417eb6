#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace game {

enum class OrvexItemPropertyDefinitionType : int32_t { String = 0, Float = 1, Integer = 2, Boolean = 3 };

enum class OrvexItemPropertySetByType : int32_t { GameServer = 0, OfficialGameServer = 1, Client = 2 };

// What a property of an item may hold, and who may change it.
struct OrvexInventoryItemPropertyDefinition {
    std::string Name;
    OrvexItemPropertyDefinitionType Type = OrvexItemPropertyDefinitionType::String;
    // Whether it stays with the item when that changes hands.
    bool SaveInTrade = false;
    OrvexItemPropertySetByType SetByType = OrvexItemPropertySetByType::GameServer;
};

// The properties that items of one definition can have, by name.
struct OrvexInventoryItemPropertyDefinitions {
    int32_t DefinitionId = 0;
    std::map<std::string, OrvexInventoryItemPropertyDefinition> Definitions;
};

}  // namespace game
