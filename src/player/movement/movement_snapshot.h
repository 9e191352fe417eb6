#pragma once

#include "player/movement/movement_state_id.h"
#include "player/replication/interpolator.h"
#include "player/replication/snapshot.h"
#include "player/weapons/timed_events.h"

namespace game {

enum class MovementEventType : uint8_t { Crouch, Jump, Land, Stand };

struct MovementEventData {
    // Of a landing: the seconds from the highest point to the ground.
    float landValue = 0;
    void Serialize(RecordStream& stream) { stream(landValue); }
};

// Where a player is and what their legs do.
class MovementSnapshot : public Snapshot {
public:
    // The feet.
    Vector3 position;
    // Of the body against the player. Only the yaw travels.
    Vector3 rotation;
    // Up to 100 metres a second along each axis travel.
    Vector3 velocity;
    MovementStateId stateId = MovementStateId::Walk;
    // On the owner's clock.
    float stateEnterTime = 0;
    // Since the last snapshot.
    TimedEvents<MovementEventData> events;

    void Serialize(RecordStream& stream) override;
};

// Between two snapshots a new state shows from the moment at which it began.
class MovementInterpolator : public Interpolator<MovementSnapshot> {
public:
    const MovementSnapshot& Interpolate(const MovementSnapshot& from, const MovementSnapshot& to,
                                        float t) override;

private:
    MovementSnapshot result;
};

}  // namespace game
