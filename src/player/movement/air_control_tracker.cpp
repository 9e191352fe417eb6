/*
 * Derives turning speed, the start of a push on the stick and an average ground speed by comparing
 * each step with the one before. Reset takes the present yaw and input as the starting point, so
 * the first Update doesn't report a turn or a push that was already there.
 */
#include "player/movement/air_control_tracker.h"

#include "core/log/tagged_logger.h"
#include "engine/objects/object.h"
#include "player/movement/movement_body.h"

namespace game {

void AirControlTracker::Reset(const MovementBody& body, const Object& root) {
    *this = {};
    lastYaw = root.Angles().y;
    lastInput = body.inputDirection.Length();
}

void AirControlTracker::Update(const MovementBody& body, const Object& root, float deltaTime) {
    if (deltaTime <= 0) return LoggerOf<AirControlTracker>().Error("DeltaTime can't be 0");
    constexpr float pushed = 0.2f;
    const float yaw = root.Angles().y;
    yawSpeed = (yaw - lastYaw) / deltaTime;
    lastYaw = yaw;
    const float input = body.inputDirection.Length();
    moveInputStarted = lastInput < pushed && input > pushed;
    lastInput = input;
    speeds[speedCount++ % 3] = body.HorizontalSpeed();
}

std::optional<float> AirControlTracker::AverageSpeed() const {
    if (speedCount < 3) return std::nullopt;
    return (speeds[0] + speeds[1] + speeds[2]) / 3;
}

}  // namespace game
