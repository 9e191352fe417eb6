#pragma once

#include "matchdata/surface_type.h"

namespace game {

// A gun's recoil after a shot.
struct RecoilMessage {
    Vector2 Offset;
    float Progress = 0;
    // When the last shot was fired, in seconds on the gun's own clock.
    float LastShotTime = 0;
    float ApproachSpeed = 0;

    void Serialize(RecordStream& stream) { stream(Offset, Progress, LastShotTime, ApproachSpeed); }
};

// The way of one bullet.
struct ShotMessage {
    Vector3 start;
    Vector3 end;
    std::vector<SurfaceHitMessage> surfaceHits;
    RecoilMessage recoil;

    void Serialize(RecordStream& stream) { stream(start, end, surfaceHits, recoil); }
};

// One shot, that is one pull of the trigger: a bullet, or all pellets of a shell.
struct ShotsEventMessage {
    // When it was fired, in seconds on the gun's own clock.
    float time = 0;
    std::vector<ShotMessage> shots;

    void Serialize(RecordStream& stream) { stream(time, shots); }
};

}  // namespace game
