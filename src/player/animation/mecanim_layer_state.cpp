#include "player/animation/mecanim_layer_state.h"

#include <cmath>

#include "core/records/float_compression.h"

namespace game {

void MecanimLayerState::Serialize(RecordStream& stream) {
    int8_t loop = FloatCompression::UnitFloatToByte(normalizedTime - std::trunc(normalizedTime));
    int8_t speed = FloatCompression::Range5FloatToByte(normalizedSpeed);
    stream(stateHash, loop, stateEnterTime, speed, inTransition);
    if (inTransition) stream(transitionDuration, transitionOffset);
    if (!stream.IsReading()) return;
    normalizedTime = FloatCompression::ByteToUnitFloat(loop);
    normalizedSpeed = FloatCompression::ByteToRange5Float(speed);
}

}  // namespace game
