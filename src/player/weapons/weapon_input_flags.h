#pragma once

#include "core/records/record_stream.h"

namespace game {

// The weapon buttons of one input step.
struct WeaponInputFlags {
    // True as long as the button is down.
    bool Fire = false;
    // True only in the step in which the button went down.
    bool Aim = false;
    bool Reload = false;
    // True as long as the button is down.
    bool Action = false;
    bool Inspect = false;

    void Serialize(RecordStream& stream) { stream(Fire, Aim, Reload, Action, Inspect); }
};

}  // namespace game
