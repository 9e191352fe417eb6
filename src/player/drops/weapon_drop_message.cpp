#include "player/drops/weapon_drop_message.h"

namespace game {

static void PackedShort(RecordStream& stream, int16_t& value) {
    int32_t packed = value;
    stream.Packed(packed);
    value = int16_t(packed);
}

void WeaponDropMessage::Serialize(RecordStream& stream) {
    stream.As<int32_t>(weaponId);
    stream(skinId);
    PackedShort(stream, ownerId);
    stream(position, rotation, velocity, angularVelocity);
    stream.Packed(viewId);
    PackedShort(stream, magazineCapacity);
    PackedShort(stream, capacity);
}

void WeaponTakeMessage::Serialize(RecordStream& stream) {
    stream.Packed(dropId);
    stream.Packed(viewId);
}

}  // namespace game
