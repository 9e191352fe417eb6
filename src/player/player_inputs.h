#pragma once

#include "engine/maths/vector.h"

namespace game {

// The input of the local player in one frame: what they want to do.
struct PlayerInputs {
    // The stick or the keys, -1 to 1: to the right, and forward.
    float Horizontal = 0;
    float Vertical = 0;
    bool Crouch = false;
    bool Reload = false;
    // A weapon slot to switch to; -1 for none.
    int Slot = -1;
    // Pressed: looks through the sight, or stops it.
    bool Aim = false;
    bool Fire = false;
    bool Jump = false;
    // Drops the weapon in hand.
    bool Drop = false;
    bool Action = false;
    bool Inspect = false;
    bool Pickup = false;
    // Degrees since the last frame: x for pitch, y for yaw.
    Vector2 AimDelta;
};

}  // namespace game
