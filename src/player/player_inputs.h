#pragma once

#include "engine/maths/vector.h"

namespace game {

// What the local player wants in one frame.
struct PlayerInputs {
    // -1 to 1: to the right, and forward.
    float Horizontal = 0;
    float Vertical = 0;
    bool Crouch = false;
    bool Reload = false;
    // A weapon slot to switch to; -1 for none.
    int Slot = -1;
    // Looks through the sight, or stops it.
    bool Aim = false;
    bool Fire = false;
    bool Jump = false;
    // The weapon in hand.
    bool Drop = false;
    bool Action = false;
    bool Inspect = false;
    bool Pickup = false;
    // Degrees since the last frame: x for pitch, y for yaw.
    Vector2 AimDelta;
};

}  // namespace game
