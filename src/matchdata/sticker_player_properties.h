#pragma once

#include <map>
#include <string>

#include "inventory/inventory_extension.h"
#include "room/room_player.h"

namespace game {

// What stickers there are on a player's skins, by slot and by the number of the skin's definition. They
// publish them themselves, for whoever sees the weapon. A sticker is told by the number of its definition,
// and 0 is none.
struct StickerPlayerProperties {
    static int GetSticker(const RoomPlayer& player, int skinId, int slot) {
        return player.Properties().Get(Key(skinId, slot), 0);
    }
    static void SetSticker(const RoomPlayer& player, int skinId, int slot, int stickerId) {
        player.SetProperties({{Key(skinId, slot), stickerId}});
    }
    // The stickers of all slots.
    static std::map<int, int> GetStickers(const RoomPlayer& player, int skinId) {
        std::map<int, int> stickers;
        for (int slot = 1; slot <= InventoryExtension::StickerSlots; ++slot) {
            stickers[slot] = GetSticker(player, skinId, slot);
        }
        return stickers;
    }

private:
    static std::string Key(int skinId, int slot) {
        return "sticker" + std::to_string(slot) + "_" + std::to_string(skinId);
    }
};

}  // namespace game
