#include "player/movement/movement_snapshot.h"

#include "core/records/float_compression.h"
#include "engine/maths/maths.h"
#include "player/angle_math.h"
#include "player/snapshot_settings.h"

namespace game {

void MovementSnapshot::Serialize(RecordStream& stream) {
    stream(position);
    if (SnapshotSettings::Current->CompactSnapshots) {
        SerializeCompactMotion(stream);
    } else {
        stream(rotation, velocity);
    }
    stream(stateId, stateEnterTime, events);
}

void MovementSnapshot::SerializeCompactMotion(RecordStream& stream) {
    int16_t yaw = FloatCompression::AngleToShort(rotation.y);
    int16_t x = FloatCompression::Range100FloatToShort(velocity.x);
    int16_t y = FloatCompression::Range100FloatToShort(velocity.y);
    int16_t z = FloatCompression::Range100FloatToShort(velocity.z);
    stream(yaw, x, y, z);
    if (!stream.IsReading()) return;
    rotation = {0, FloatCompression::ShortToAngle(yaw), 0};
    velocity = {FloatCompression::ShortToRange100Float(x), FloatCompression::ShortToRange100Float(y),
                FloatCompression::ShortToRange100Float(z)};
}

const MovementSnapshot& MovementInterpolator::Interpolate(const MovementSnapshot& from,
                                                          const MovementSnapshot& to, float t) {
    result.time = Lerp(from.time, to.time, t);
    result.position = Vector3::Lerp(from.position, to.position, t);
    result.rotation = AngleMath::LerpAngles(from.rotation, to.rotation, t);
    result.velocity = Vector3::Lerp(from.velocity, to.velocity, t);
    // The events of the later snapshot, whole: whoever gets them again with the next result can tell.
    result.events = to.events;
    const bool isNew = from.stateId != to.stateId && to.stateEnterTime < result.time;
    result.stateId = isNew ? to.stateId : from.stateId;
    result.stateEnterTime = isNew ? to.stateEnterTime : from.stateEnterTime;
    return result;
}

}  // namespace game
