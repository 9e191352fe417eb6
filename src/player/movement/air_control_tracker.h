#pragma once

#include <optional>

#include "engine/maths/vector.h"

namespace game {

class Object;
struct MovementBody;

// Air control: what a player does in the air: how fast they turn, when they push the stick, and whether they
// have run into something.
class AirControlTracker {
public:
    void Reset(const MovementBody& body, const Object& root);
    // Called once each step. One without length is logged and changes nothing.
    void Update(const MovementBody& body, const Object& root, float deltaTime);

    // How fast the player turns, in degrees a second; the step over north gives a whole turn.
    float YawSpeed() const { return yawSpeed; }
    // The stick has left its middle in this step.
    bool MoveInputStarted() const { return moveInputStarted; }
    // The speed over the ground in the last three steps; none before the third.
    std::optional<float> AverageSpeed() const;

private:
    float lastYaw = 0;
    float yawSpeed = 0;
    float lastInput = 0;
    bool moveInputStarted = false;
    // The speeds of the last steps: the newest takes the place of the oldest.
    float speeds[3];
    int speedCount = 0;
};

}  // namespace game
