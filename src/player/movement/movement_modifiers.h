#pragma once

#include "engine/base/client.h"

namespace game {

// How players of the match move (gravity, jump height), the same for all of them. The mode sets it when the
// match begins.
//
//     upSpeed -= MovementModifiers::Current->Gravity * deltaTime;
struct MovementModifiers {
    static inline ClientLocal<MovementModifiers> Current;

    // Whether guns shoot as straight in a jump as on the ground.
    bool IgnoreJumpInaccuracy = false;
    // Metres per second squared, downwards.
    float Gravity = 16;
    // Metres per second, upwards, at the take-off.
    float JumpSpeed = 6.2f;
    // Whether nobody is slowed down by landing.
    bool NoLandingDelay = false;
};

}  // namespace game
