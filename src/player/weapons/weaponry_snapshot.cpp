#include "player/weapons/weaponry_snapshot.h"

#include <algorithm>

#include "inventory/inventory_item_id_table.h"
#include "player/weapon_snapshot_factory.h"

namespace game {

void WeaponSlotRecord::Serialize(RecordStream& stream) {
    bool hasSkin = SkinId != InventoryItemId::None;
    stream(WeaponId);
    stream.As<int16_t>(OwnerId);
    stream(hasSkin);
    int16_t skin = InventoryItemIdTable::GetShortId(SkinId);
    if (hasSkin) stream(skin);
    if (!stream.IsReading()) return;
    Slot = WeaponIdExtensions::GetSlot(WeaponId);
    SkinId = hasSkin ? InventoryItemIdTable::GetInventoryItemId(skin) : InventoryItemId::None;
}

void WeaponrySnapshot::Serialize(RecordStream& stream) {
    uint8_t count = uint8_t(Slots.size());
    stream(count, CurrentSlot);
    if (stream.IsReading()) Slots.assign(count, {});
    for (WeaponSlotRecord& record : Slots) stream(record);

    const auto serialize = [&](WeaponType type, std::shared_ptr<WeaponSnapshot>& snapshot) {
        if (stream.IsReading()) {
            snapshot = WeaponSnapshotFactory::CreateSnapshot(type);
            snapshot->Time = time;
        }
        snapshot->Serialize(stream);
    };
    stream.As<uint8_t>(CurrentWeaponType);
    serialize(CurrentWeaponType, CurrentWeaponSnapshot);
    stream.As<uint8_t>(KitWeaponType);
    if (KitWeaponType != WeaponType::None) {
        stream(KitWeaponId);
        serialize(KitWeaponType, KitSnapshot);
    } else {
        KitWeaponId = {};
        KitSnapshot = nullptr;
    }
}

const WeaponSlotRecord* WeaponrySnapshot::GetCurrentSlotRecord() const {
    const auto found = std::ranges::find(Slots, CurrentSlot, &WeaponSlotRecord::Slot);
    return found == Slots.end() ? nullptr : &*found;
}

}  // namespace game
