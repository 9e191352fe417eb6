#pragma once

#include <cstdint>

namespace game {

// What the hands do with a gun. The numbers travel between players.
enum class GunState : int32_t {
    Reloading,
    // Wants to reload, but the last shot is too fresh.
    PreReload,
    // The gun is being taken in hand.
    Switching,
    // The gun will be taken in hand in the next step.
    TryToSwitch,
    Ready,
};

// How the player aims down the sights. The numbers travel between players.
enum class AimingState : int32_t {
    Aiming,
    // Scopes only: away from the eye after a shot or while reloading, and back by itself.
    AimingReload,
    NotAiming,
    // Collimator sights only: on the way to the eye, and back.
    StartingAiming,
    FinishingAiming,
};

}  // namespace game
