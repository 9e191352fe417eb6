#pragma once

#include "core/records/record_stream.h"

namespace game {

// The way that one bullet or shotgun pellet sets out on.
struct BulletRayMessage {
    Vector3 Origin;
    Vector3 Direction;

    void Serialize(RecordStream& stream) { stream(Origin, Direction); }
};

}  // namespace game
