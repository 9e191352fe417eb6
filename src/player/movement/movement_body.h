#pragma once

#include "engine/maths/curve.h"
#include "engine/maths/vector.h"

namespace game {

// One player's movement in numbers: what the movement states work out and what the others read of it. Metres,
// seconds, and the world's axes unless stated.
struct MovementBody {
    // The speed that the ground allows, before the weapon's and the slowdown's share.
    float targetSpeed = 0;
    float speedMultiplier = 0;
    // What this step moves the player by.
    Vector3 motion;
    // Where the player was before the last move, and after it.
    Vector3 previousPosition;
    Vector3 position;
    // How long the last move took.
    float lastDeltaTime = 0;

    // What the player wants: x to the right, y ahead; at most 1 long.
    Vector2 inputDirection;
    // The same direction, but it takes a moment to turn.
    Vector2 smoothedDirection;
    Vector3 worldMoveDirection;
    // Where the character goes as they see it, in shares of the full walking speed.
    Vector2 animatorMoveDirection;

    // What the held item leaves of the speed.
    float weaponSpeedFactor = 1;
    // 1 upright, 0 down.
    float standCoefficient = 1;
    // How far the leap is in the animation.
    float jumpCoefficient = 0;

    // A snapshot was applied since the last step: its velocity counts.
    bool isSnapshotDriven = false;
    Vector3 snapshotVelocity;

    // The speed of the last move over the ground.
    float HorizontalSpeed() const;
    // The speed upwards; always of the last move.
    float VerticalSpeed() const;
    Vector3 GetVelocity() const;
    Vector3 HorizontalInput() const { return {inputDirection.x, 0, inputDirection.y}; }

    // Slows the player down for a while, by the amount times the curve (over 0 to 1). A new slowdown replaces
    // the one before.
    void ApplyDelay(const Curve& curve, float amount, float duration, float startTime);
    // What the slowdown leaves of the speed: 1 when there is none.
    float GetDelayFactor(float time) const;

    // Begins a new life. The held item's share stays.
    void Reset();

private:
    // What the last move covered in a second; nothing for a step without length.
    Vector3 MeasuredVelocity() const;

    Curve delayCurve;
    float delayAmount = 0;
    float delayDuration = 0;
    float delayStartTime = 0;
};

}  // namespace game
