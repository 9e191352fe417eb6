#pragma once

#include "core/records/record_stream.h"

namespace game {

// The weapon buttons of one input step.
struct WeaponInputFlags {
    // Held, as long as the button is down.
    bool Fire = false;
    // Pressed, only in the step in which it went down.
    bool Aim = false;
    bool Reload = false;
    // Held.
    bool Action = false;
    bool Inspect = false;

    void Serialize(RecordStream& stream) { stream(Fire, Aim, Reload, Action, Inspect); }
};

}  // namespace game
