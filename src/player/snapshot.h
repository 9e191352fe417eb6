#pragma once

#include "core/records/record_stream.h"

namespace game {

// The state of a player, or of a part of them, at one moment. The owner's client takes and sends it, the
// others play it back.
//
// The base travels as its time alone. The parts of a player's snapshot write no time: theirs is the player's,
// and is set before they are read.
class Snapshot {
public:
    // Seconds on the owner's clock: PlayerController::LocalTime.
    float time = 0;

    virtual ~Snapshot() = default;
    // Lists the fields for both directions. Reading replaces whatever was there, and takes exactly the bytes
    // that were written.
    virtual void Serialize(RecordStream& stream) { stream(time); }
};

}  // namespace game
