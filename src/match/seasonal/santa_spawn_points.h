#pragma once

#include <vector>

#include "core/world/base_zone.h"

namespace game {

// Where players of the Santa Claus mode come into the level, whatever their team.
class SantaClauseSpawnZone : public BaseZone {};

// All such zones of the loaded scenes. Those that come later are not seen.
class SantaSpawnPoints {
public:
    // Finds the zones. InvalidOperationException "SpawnZone's not found" when there is none.
    SantaSpawnPoints();
    // A random place, see PickSpawnPoint: small zones are as likely as large ones.
    SpawnPoint GetRandomPoint(int rank = 0, int players = 1) const;

private:
    std::vector<Ref<BaseZone>> zones;
};

}  // namespace game
