#pragma once

#include <vector>

#include "player/animation/mecanim_layer_state.h"

namespace game {

// What a player's animator plays, as others see it: its layers and those of its numbers that travel.
struct MecanimStateRecord {
    // The snapshot's time, in seconds of the owner's clock; set before reading.
    float time = 0;
    // Two layers: the body, and the arms with their weapon. None before the first capture.
    std::vector<MecanimLayerState> layers;
    // The parameters that travel, in the animator's order.
    std::vector<float> floatValues;

    void Serialize(RecordStream& stream);
};

}  // namespace game
