#pragma once

#include <vector>

#include "matchdata/spawn_zone.h"

namespace game {

// The spawn zones of the loaded scenes. Those that come later are not seen.
class SpawnZoneRegistry {
public:
    // InvalidOperationException "SpawnZone's not found" when a side has none.
    SpawnZoneRegistry();
    // A random place in a random zone of the side, free if possible; ArgumentException "team" for None.
    // Several players may come in at once, before they know of each other: each has zones of their own, by
    // their rank from 0 on.
    SpawnPoint GetSpawnPoint(Team team, int rank = 0, int players = 1) const;

private:
    std::vector<Ref<SpawnZone>> trZones;
    std::vector<Ref<SpawnZone>> ctZones;
};

}  // namespace game
