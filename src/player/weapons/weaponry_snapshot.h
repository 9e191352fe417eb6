#pragma once

#include <memory>
#include <vector>

#include "inventory/inventory_item_id.h"
#include "player/snapshot.h"
#include "player/weapons/weapon_snapshot.h"
#include "player/weapons/weapon_type.h"
#include "weapons/weapon_id.h"

namespace game {

// A weapon that a player carries.
struct WeaponSlotRecord {
    // The carrying slot. It doesn't travel: the weapon tells it.
    uint8_t Slot = 0;
    game::WeaponId WeaponId{};
    // The number of the player who got the weapon first; 16 bits of it travel.
    int32_t OwnerId = 0;
    // The weapon's skin. One that this client doesn't know reads as None.
    InventoryItemId SkinId = InventoryItemId::None;

    void Serialize(RecordStream& stream);
};

// What a player carries and what they do with it, as the last part of their state. There is no way to say
// that the hand is empty.
class WeaponrySnapshot : public Snapshot {
public:
    uint8_t CurrentSlot = 0;
    std::vector<WeaponSlotRecord> Slots;
    WeaponType CurrentWeaponType = WeaponType::None;
    std::shared_ptr<WeaponSnapshot> CurrentWeaponSnapshot;
    // The type of the kit. None without one; then the other fields are empty, too.
    WeaponType KitWeaponType = WeaponType::None;
    WeaponId KitWeaponId{};
    std::shared_ptr<WeaponSnapshot> KitSnapshot;

    // The snapshot's time is that of the whole player: set it first, the weapons' snapshots take it over.
    void Serialize(RecordStream& stream) override;
    // The record of the weapon in hand; null when the sender has left it out.
    const WeaponSlotRecord* GetCurrentSlotRecord() const;
};

}  // namespace game
