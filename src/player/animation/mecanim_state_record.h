#pragma once

#include <vector>

#include "player/animation/mecanim_layer_state.h"

namespace game {

// What a player's animator plays, as others see it: its layers and those of its numbers that travel.
struct MecanimStateRecord {
    // That of the snapshot; set before reading.
    float time = 0;
    // Two, the body and the arms with their weapon. None before the first capture.
    std::vector<MecanimLayerState> layers;
    // In the order of the animator's parameters.
    std::vector<float> floatValues;

    void Serialize(RecordStream& stream);
};

}  // namespace game
