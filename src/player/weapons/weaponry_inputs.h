#pragma once

#include "player/weapons/weapon_input_flags.h"

namespace game {

// What the player wants of their weapons in one input step.
struct WeaponryInputs {
    // For the weapon in hand and the kit.
    WeaponInputFlags Flags;
    // The carrying slot to take in hand; -1 for none.
    int32_t Slot = -1;
    // Pressed.
    bool Drop = false;
    // Held.
    bool PickUp = false;

    void Serialize(RecordStream& stream) {
        stream(Flags);
        stream.Packed(Slot);
        stream(Drop, PickUp);
    }
};

}  // namespace game
