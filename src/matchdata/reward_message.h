#pragma once

#include <cstdint>

#include "core/records/record_stream.h"

namespace game {

enum class RewardType : int32_t { None = 0, LevelUp = 1, DropInGame = 2, GoodGame = 3 };

// What a player was given at the end of a match, told to the room.
struct RewardMessage {
    // The number of the item's definition; 0 without an item.
    int32_t ItemDefinitionId = 0;
    int32_t Coins = 0;
    int32_t Gold = 0;
    RewardType Type = RewardType::None;
    // Whether it was given for a video that they watched.
    bool IsBonus = false;

    bool IsGoldOnly() const { return ItemDefinitionId == 0 && Coins <= 0 && Gold > 0; }

    void Serialize(RecordStream& stream) {
        stream(ItemDefinitionId);
        stream.Packed(Coins);
        stream.Packed(Gold);
        stream(Type, IsBonus);
    }
};

}  // namespace game
