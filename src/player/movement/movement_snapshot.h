#pragma once

#include "player/interpolator.h"
#include "player/movement/movement_state_id.h"
#include "player/snapshot.h"
#include "player/weapons/timed_events.h"

namespace game {

enum class MovementEventType : uint8_t { Crouch, Jump, Land, Stand };

struct MovementEventData {
    // For a landing: the seconds from the highest point to the ground.
    float landValue = 0;
    void Serialize(RecordStream& stream) { stream(landValue); }
};

// The movement part of a player's snapshot: where they are and what their legs do.
class MovementSnapshot : public Snapshot {
public:
    // Where the feet are.
    Vector3 position;
    // The body's rotation against the player. Only the yaw travels in a compact snapshot.
    Vector3 rotation;
    // The velocity in metres a second; up to 100 along each axis travel in a compact snapshot.
    Vector3 velocity;
    MovementStateId stateId = MovementStateId::Walk;
    // When the state began, on the owner's clock.
    float stateEnterTime = 0;
    // Jumps, landings and the like since the last snapshot.
    TimedEvents<MovementEventData> events;

    void Serialize(RecordStream& stream) override;

private:
    void SerializeCompactMotion(RecordStream& stream);
};

// Blends two movement snapshots. A new state shows from the moment at which it began.
class MovementInterpolator : public Interpolator<MovementSnapshot> {
public:
    const MovementSnapshot& Interpolate(const MovementSnapshot& from, const MovementSnapshot& to,
                                        float t) override;

private:
    MovementSnapshot result;
};

}  // namespace game
