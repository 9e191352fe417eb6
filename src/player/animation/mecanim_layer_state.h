#pragma once

#include "core/records/record_stream.h"

namespace game {

// What one layer of a player's animator plays. Times are seconds on the owner's clock.
struct MecanimLayerState {
    // When it was so, and in which layer. Both belong to the record around it and don't travel.
    float time = 0;
    int32_t layerIndex = 0;
    // The hash of the state's name; in a transition that of the state to which it leads.
    int32_t stateHash = 0;
    // Loops since the state began. Only the part of the present loop travels in a compact snapshot.
    float normalizedTime = 0;
    float stateEnterTime = 0;
    // How many loops are played in a second.
    float normalizedSpeed = 0;
    // Whether the state has just been entered by a transition that others shall see too; then the seconds of
    // the blend, and where the state began, in loops.
    bool inTransition = false;
    float transitionDuration = 0;
    float transitionOffset = 0;
    // Applied from another client, not read from the animator.
    bool fromSnapshot = false;

    void Serialize(RecordStream& stream);
};

}  // namespace game
