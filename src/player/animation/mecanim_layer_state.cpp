/*
 * Writes or reads one layer's state, with the same order of fields both ways. Compact snapshots
 * squeeze progress and speed into a byte each.
 */
#include "player/animation/mecanim_layer_state.h"

#include <cmath>

#include "core/records/float_compression.h"
#include "player/snapshot_settings.h"

namespace game {

void MecanimLayerState::Serialize(RecordStream& stream) {
    if (SnapshotSettings::Current->CompactSnapshots) {
        // Whole loops are dropped: 3.25 travels as about 0.25, and BlendLayer has to allow for
        // that.
        int8_t loop = FloatCompression::UnitFloatToByte(normalizedTime - std::trunc(normalizedTime));
        int8_t speed = FloatCompression::Range5FloatToByte(normalizedSpeed);
        stream(stateHash, loop, stateEnterTime, speed, inTransition);
        if (stream.IsReading()) {
            normalizedTime = FloatCompression::ByteToUnitFloat(loop);
            normalizedSpeed = FloatCompression::ByteToRange5Float(speed);
        }
    } else {
        stream(stateHash, normalizedTime, stateEnterTime, normalizedSpeed, inTransition);
    }
    // When reading, the flag has arrived by now and says whether these two values follow in the
    // stream.
    if (inTransition) stream(transitionDuration, transitionOffset);
}

}  // namespace game
