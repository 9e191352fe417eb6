/*
 * Names the sounds of a weapon's animation and sets the form in which they travel. A type's number
 * becomes the one-byte id of a timed event, and the payload follows the id and the time.
 */
#pragma once

#include "engine/text/enum_names.h"
#include "player/weapons/timed_events.h"

namespace game {

// What is heard while hands work on a weapon.
enum class WeaponAnimationEventType : uint8_t {
    // These numbers are sent as they are, so clients must agree on them: changing one makes
    // another client play a different sound.
    None = 0,
    MagazineThrow = 30,
    MagazineAttachHand = 31,
    MagazineIn = 40,
    MagazineOut = 41,
    GunLock1 = 50,
    GunLock2 = 51,
    GunLock3 = 52,
    GunLock4 = 53,
    Deploy = 60,
    Hit1 = 61,
    Hit2 = 62
};
// Written by hand beside the enum, so a new type needs its line here as well.
ENUM_NAMES(WeaponAnimationEventType, {"None", WeaponAnimationEventType::None},
           {"MagazineThrow", WeaponAnimationEventType::MagazineThrow},
           {"MagazineAttachHand", WeaponAnimationEventType::MagazineAttachHand},
           {"MagazineIn", WeaponAnimationEventType::MagazineIn},
           {"MagazineOut", WeaponAnimationEventType::MagazineOut},
           {"GunLock1", WeaponAnimationEventType::GunLock1}, {"GunLock2", WeaponAnimationEventType::GunLock2},
           {"GunLock3", WeaponAnimationEventType::GunLock3}, {"GunLock4", WeaponAnimationEventType::GunLock4},
           {"Deploy", WeaponAnimationEventType::Deploy}, {"Hit1", WeaponAnimationEventType::Hit1},
           {"Hit2", WeaponAnimationEventType::Hit2});

// Travels with each of them, and is always 0.
struct WeaponAnimationEventPayload {
    uint8_t Value = 0;

    void Serialize(RecordStream& stream) {
        // Packed works on an int32_t, so the byte goes through a copy. Writing it back is what
        // lets the same method read; the cast keeps only the low 8 bits.
        int32_t packed = Value;
        stream.Packed(packed);
        Value = uint8_t(packed);
    }
};

using WeaponAnimationEventMessage = TimedEventMessage<WeaponAnimationEventPayload>;
using WeaponAnimationEvents = TimedEvents<WeaponAnimationEventPayload>;

}  // namespace game
