#pragma once

#include "core/records/record_stream.h"

namespace game {

enum class AimInputMode : uint8_t { TargetAngle, DeltaAngle };

// The mouse or touch input that the aim controller gets in one frame. It isn't sent to anybody: others get
// the PlayerSnapshot.
struct PlayerInputMessage {
    AimInputMode mode = AimInputMode::TargetAngle;
    Vector3 targetAngles;
    // Degrees since the last frame: x for pitch, y for yaw.
    Vector2 deltaAngles;

    void Serialize(RecordStream& stream) { stream(mode, targetAngles, deltaAngles); }
};

}  // namespace game
