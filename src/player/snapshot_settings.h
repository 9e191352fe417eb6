#pragma once

#include "engine/base/client.h"

namespace game {

// How much of a player travels in a snapshot.
struct SnapshotSettings {
    // Whether every turn of the head since the last snapshot travels, instead of the newest alone. Readers
    // notice by themselves. Stays on once a match has set it.
    static inline ClientLocal<bool> FullAimSamples;
};

}  // namespace game
