#pragma once

#include "player/weapons/weapon_input_flags.h"

namespace game {

// What the player wants of their weapons in one input step.
struct WeaponryInputs {
    // The buttons for the weapon in hand and the kit.
    WeaponInputFlags Flags;
    // The carrying slot to take in hand; -1 for none.
    int32_t Slot = -1;
    // True only in the step in which the button went down.
    bool Drop = false;
    // True as long as the button is down.
    bool PickUp = false;

    void Serialize(RecordStream& stream) {
        stream(Flags);
        stream.Packed(Slot);
        stream(Drop, PickUp);
    }
};

}  // namespace game
