#pragma once

#include <vector>

#include "matchdata/spawn_zone.h"

namespace game {

// The spawn zones of the loaded scenes. Those that come later are not seen.
class SpawnZoneRegistry {
public:
    // InvalidOperationException "SpawnZone's not found" when a side has none.
    SpawnZoneRegistry();
    // A random place in a random zone of the side; ArgumentException "team" for None. Two players may get the
    // same one.
    SpawnPoint GetSpawnPoint(Team team) const;

private:
    std::vector<Ref<SpawnZone>> trZones;
    std::vector<Ref<SpawnZone>> ctZones;
};

}  // namespace game
