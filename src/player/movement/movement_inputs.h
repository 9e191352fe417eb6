#pragma once

#include "core/records/record_stream.h"

namespace game {

// What a player wants of their legs in one input step.
struct MovementInputs {
    // The stick or the keys: -1 (left, back) to 1.
    float horizontal = 0;
    float vertical = 0;
    // Held down.
    bool crouch = false;
    // Pressed in this step.
    bool jump = false;

    void Serialize(RecordStream& stream) { stream(horizontal, vertical, crouch, jump); }
};

}  // namespace game
