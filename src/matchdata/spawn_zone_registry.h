#pragma once

#include <vector>

#include "matchdata/spawn_zone.h"

namespace game {

// The spawn zones of the loaded scenes. Those that come later are not seen.
class SpawnZoneRegistry {
public:
    // Finds the zones. InvalidOperationException "SpawnZone's not found" when a side has none.
    SpawnZoneRegistry();
    // Chooses a spawn point, see PickSpawnPoint; ArgumentException "team" for None.
    SpawnPoint GetSpawnPoint(Team team, int rank = 0, int players = 1) const;

private:
    std::vector<Ref<BaseZone>> trZones;
    std::vector<Ref<BaseZone>> ctZones;
};

}  // namespace game
