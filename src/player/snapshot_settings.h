#pragma once

#include "engine/base/client.h"

namespace game {

// How much of a player travels in a snapshot.
struct SnapshotSettings {
    static inline ClientLocal<SnapshotSettings> Current;

    // Whether numbers travel as small as will do, instead of whole. All clients of a room must agree, so the
    // game never turns it off.
    bool CompactSnapshots = true;
    // Whether every turn of the head since the last snapshot travels, instead of the newest alone. Readers
    // notice by themselves. Stays on once a match has set it. Snapshots that aren't compact always have all.
    bool FullAimSamples = false;
};

}  // namespace game
