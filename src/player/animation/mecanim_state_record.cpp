/*
 * Writes or reads the float values and layers of an animator, in one order for both directions.
 * Both ends must use the same CompactSnapshots setting, because nothing in the record tells the
 * two forms apart.
 */
#include "player/animation/mecanim_state_record.h"

#include "core/records/float_compression.h"
#include "engine/maths/maths.h"
#include "player/snapshot_settings.h"

namespace game {

void MecanimStateRecord::Serialize(RecordStream& stream) {
    const bool compact = SnapshotSettings::Current->CompactSnapshots;
    // The compact form sends no layer count: a reader makes two layers, so a writer must hold
    // exactly two.
    uint8_t layerCount = compact ? 2 : uint8_t(layers.size());
    if (!compact) stream(layerCount);
    uint8_t count = uint8_t(floatValues.size());
    stream(count);
    if (stream.IsReading()) {
        floatValues.resize(count);
        layers.assign(layerCount, {});
    }
    for (float& value : floatValues) {
        if (compact) {
            int8_t wire = FloatCompression::Range5FloatToByte(value);
            stream(wire);
            if (stream.IsReading()) value = FloatCompression::ByteToRange5Float(wire);
        } else {
            // Keeps about three decimals in 16 bits: 1.5 travels as 1500. Values must stay within
            // about 32.7 either way.
            int16_t wire = int16_t(ToInt(value * 1000));
            stream(wire);
            if (stream.IsReading()) value = float(wire) / 1000;
        }
    }
    for (size_t i = 0; i < layers.size(); ++i) {
        stream(layers[i]);
        if (!stream.IsReading()) continue;
        // Neither travels with the layer, so the record's own time must be set before reading.
        layers[i].time = time;
        layers[i].layerIndex = int32_t(i);
    }
}

}  // namespace game
