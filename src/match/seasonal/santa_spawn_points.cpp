#include "match/seasonal/santa_spawn_points.h"

#include "engine/objects/scene.h"

namespace game {

REGISTER_CLASS(SantaClauseSpawnZone);

SantaSpawnPoints::SantaSpawnPoints() {
    for (const Ref<SantaClauseSpawnZone>& zone : Scenes::FindComponents<SantaClauseSpawnZone>())
        zones.push_back(zone);
    if (zones.empty()) throw InvalidOperationException("SpawnZone's not found");
}

SpawnPoint SantaSpawnPoints::GetRandomPoint(int rank, int players) const {
    return PickSpawnPoint(zones, rank, players);
}

}  // namespace game
