#pragma once

#include "engine/base/client.h"

namespace game {

// How snapshots travel. Records don't tell which form they have, so all clients of a match must agree.
struct SnapshotSettings {
    static inline ClientLocal<SnapshotSettings> Current;

    // Quantised, and without what others can do without.
    bool CompactSnapshots = true;
    // Every turn of the head since the last snapshot instead of the newest alone. This one readers notice by
    // themselves. Stays on once a match has set it.
    bool FullAimSamples = false;
};

}  // namespace game
