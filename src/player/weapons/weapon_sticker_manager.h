#pragma once

#include <array>
#include <map>

#include "core/singleton.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_item_id.h"
#include "player/weapons/sticker_slot_set.h"
#include "weapons/weapon_id.h"

namespace game {

class Material;
class WeaponMap;

// Puts stickers on models of weapons, in matches and in the menu. Where they go is part of each weapon's
// assets; these and the looks of all stickers are loaded once. Slots count from 0 here.
class WeaponStickerManager : public Singleton<WeaponStickerManager> {
public:
    // Whether both are known.
    bool CanStick(int stickerId, WeaponId weaponId) const {
        return stickerMaterials.contains(InventoryItemId(stickerId)) && slotTemplates.contains(weaponId);
    }
    // Makes the slot's surfaces, if the model doesn't have them yet, on a render layer, shown or hidden; then
    // gives them the sticker, unless it is 0. KeyNotFoundException for a weapon or a sticker that isn't
    // known, ArgumentOutOfRangeException for a slot.
    void Stick(WeaponMap& map, int stickerId, int slot, WeaponId weaponId, int layer, bool visible);
    // Takes all stickers off.
    void UnStick(WeaponMap& map);

    const std::map<InventoryItemId, Ref<Material>>& StickerMaterials() const { return stickerMaterials; }

protected:
    // ResourceNotFoundException when a sticker has no material.
    void OnInit() override;

private:
    using Slots = std::array<StickerSlotSet, InventoryExtension::StickerSlots>;

    std::map<WeaponId, Slots> slotTemplates;
    std::map<InventoryItemId, Ref<Material>> stickerMaterials;
};

}  // namespace game
