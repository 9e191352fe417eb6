/*
 * Carries an animator's record through the stream and blends two such records for a moment between
 * them. The blend starts as a copy of the earlier snapshot, then layers and floats are paired by
 * index and overwritten. It lives in a member, so the returned reference shows the next result
 * after another call.
 */
#include "player/animation/mecanim_snapshot.h"

#include <algorithm>

#include "engine/maths/maths.h"

namespace game {

void MecanimSnapshot::Serialize(RecordStream& stream) {
    // Must come before the record is read, as the record hands this time on to its layers, and
    // BlendLayer measures the gap between snapshots by it.
    if (stream.IsReading()) record.time = time;
    stream(record);
}

const MecanimSnapshot& MecanimInterpolator::Interpolate(const MecanimSnapshot& from,
                                                        const MecanimSnapshot& to, float t) {
    result = from;
    MecanimStateRecord& record = result.record;
    // Only layers that both snapshots have are blended; further ones of the earlier snapshot stay
    // as copied.
    const size_t layers = std::min(record.layers.size(), to.record.layers.size());
    for (size_t i = 0; i < layers; ++i)
        record.layers[i] = BlendLayer(from.record.layers[i], to.record.layers[i], t);
    const size_t floats = std::min(record.floatValues.size(), to.record.floatValues.size());
    for (size_t i = 0; i < floats; ++i)
        record.floatValues[i] = Lerp(from.record.floatValues[i], to.record.floatValues[i], t);
    return result;
}

MecanimLayerState MecanimInterpolator::BlendLayer(const MecanimLayerState& from, const MecanimLayerState& to,
                                                  float t) {
    MecanimLayerState result = from;
    const float between = to.time - from.time;
    result.time = Lerp(from.time, to.time, t);
    float start = from.normalizedTime;
    float end = to.normalizedTime;
    if (from.stateHash == to.stateHash) {
        result.inTransition =
            from.inTransition && result.time < from.stateEnterTime + from.transitionDuration;
    } else if (to.stateEnterTime < result.time) {
        // The new state, run back to where it would have been.
        start = to.normalizedTime - between * to.normalizedSpeed;
        // With snapshots 0.1 seconds apart, a later progress of 0.05 and one loop a second, start
        // is -0.05, so halfway the new state shows 0.
        result.stateHash = to.stateHash;
        result.inTransition = to.inTransition && result.time < to.stateEnterTime + to.transitionDuration;
        if (result.inTransition) {
            result.transitionDuration = to.transitionDuration;
            result.transitionOffset = to.transitionOffset;
        }
    } else {
        // The old state, run on.
        end = from.normalizedTime + between * from.normalizedSpeed;
        result.inTransition = false;
    }
    // Only the part of the loop travels: it has begun anew in between.
    if (end < start) end += 1;
    // From 0.9 to 0.1 the end has become 1.1, so halfway gives 1.0 and not 0.5. The result can
    // thus lie above 1.
    result.normalizedTime = Lerp(start, end, t);
    return result;
}

}  // namespace game
