#include "player/animation/mecanim_state_record.h"

#include "core/records/float_compression.h"

namespace game {

void MecanimStateRecord::Serialize(RecordStream& stream) {
    uint8_t count = uint8_t(floatValues.size());
    stream(count);
    if (stream.IsReading()) {
        floatValues.resize(count);
        layers.assign(2, {});
    }
    for (float& value : floatValues) {
        int8_t wire = FloatCompression::Range5FloatToByte(value);
        stream(wire);
        if (stream.IsReading()) value = FloatCompression::ByteToRange5Float(wire);
    }
    for (size_t i = 0; i < layers.size(); ++i) {
        stream(layers[i]);
        if (!stream.IsReading()) continue;
        layers[i].time = time;
        layers[i].layerIndex = int32_t(i);
    }
}

}  // namespace game
