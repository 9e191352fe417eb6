#pragma once

#include <vector>

#include "backend/services/inventory/orvex_inventory_item.h"
#include "core/world/team.h"
#include "inventory/collection_id.h"
#include "inventory/skin_value.h"

namespace game {

class InventoryItemDefinition;

// The bits of an item's flags.
struct InventoryItemFlags {
    // The badge that the player shows.
    static constexpr int32_t Equipped = 1;
    // The player has seen the item, which is new until then.
    static constexpr int32_t Seen = 2;
    // The skin is on the weapon of a team.
    static constexpr int32_t EquippedForCt = 4;
    static constexpr int32_t EquippedForTr = 8;

    static constexpr int32_t For(Team team) { return team == Team::Tr ? EquippedForTr : EquippedForCt; }
    static constexpr int32_t ToggleSeen(int32_t flags) { return flags ^ Seen; }
};

// What the back end's items and definitions mean to the game. Main thread only.
struct InventoryExtension {
    using Definition = OrvexInventoryItemDefinition;

    // Whether it is an item of a kind. That follows from the number; some numbers are of no kind.
    static bool IsBadge(const Definition& definition);
    static bool IsCase(const Definition& definition);
    static bool IsBox(const Definition& definition);
    static bool IsGift(const Definition& definition);
    static bool IsStickerPack(const Definition& definition);
    static bool IsSticker(const Definition& definition);
    static bool IsSkin(const Definition& definition);
    // Whether it is listed with the stickers. Only for items that the client knows.
    static bool IsRange5000Item(const Definition& definition);
    // Whether the skin counts kills.
    static bool IsStatTrack(const Definition& definition);

    static bool IsNew(const OrvexInventoryItem& item) { return !(item.Flags & InventoryItemFlags::Seen); }
    static bool IsEquipped(const OrvexInventoryItem& item) {
        return item.Flags & InventoryItemFlags::Equipped;
    }
    static bool IsEquippedFor(const OrvexInventoryItem& item, Team team) {
        return item.Flags & InventoryItemFlags::For(team);
    }
    static bool IsEquippedForAnyTeam(const OrvexInventoryItem& item) {
        return item.Flags & (InventoryItemFlags::EquippedForCt | InventoryItemFlags::EquippedForTr);
    }

    // The rarity. A value that is missing or wrong gives None, and a warning each time.
    static SkinValue GetSkinValue(const Definition& definition);
    static BadgeValue GetBadgeValue(const Definition& definition);
    // The rarity by the back end's definition of the same number. OrvexInventoryException when it has none.
    static SkinValue GetSkinValue(const InventoryItemDefinition& definition);
    static BadgeValue GetBadgeValue(const InventoryItemDefinition& definition);
    static CollectionId GetCollection(const Definition& definition);
    // Whether it can be exchanged with others for a rarer one. FormatException when the definition says
    // neither yes nor no.
    static bool IsCraftable(const Definition& definition);
    // What may be in a gift, and how often each shows up among the others. What is no number is left out.
    static std::vector<int32_t> GetContains(const Definition& definition);
    static std::vector<int32_t> GetValues(const Definition& definition);

    // The name of the property that counts kills with the weapon.
    static constexpr const char* StatTrackProperty = "stattrack_value";
    static int32_t GetStatTrackValue(const OrvexInventoryItemProperties& properties);
    static bool IsTemporary(const OrvexInventoryItemProperties& properties);

    // Where a skin can have stickers; slots count from 1. Each is an item's property, with the sticker's
    // number.
    static constexpr int StickerSlots = 4;
    static std::string StickerProperty(int slot) { return "sticker" + std::to_string(slot); }
    // The sticker in a slot; 0 for none.
    static int32_t GetSticker(const OrvexInventoryItemProperties& properties, int slot) {
        return properties.GetIntProperty(StickerProperty(slot), 0);
    }

    // The item's place in a list, lowest first: new items, containers, knives, other skins from the rarest
    // down, stickers, badges.
    static int32_t GetSortOrder(const OrvexInventoryItem& item);
    // Sorts items by that; equal ones keep their order.
    static void Sort(OrvexInventoryItems& items);
};

}  // namespace game
