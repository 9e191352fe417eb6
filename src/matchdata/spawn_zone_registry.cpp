#include "matchdata/spawn_zone_registry.h"

#include "engine/base/error.h"
#include "engine/objects/scene.h"

namespace game {

SpawnZoneRegistry::SpawnZoneRegistry() {
    for (Ref<SpawnZone>& zone : Scenes::FindComponents<SpawnZone>()) {
        if (zone->Team() == Team::Tr) trZones.push_back(zone);
        if (zone->Team() == Team::Ct) ctZones.push_back(zone);
    }
    if (trZones.empty() || ctZones.empty()) throw InvalidOperationException("SpawnZone's not found");
}

SpawnPoint SpawnZoneRegistry::GetSpawnPoint(Team team, int rank, int players) const {
    if (team == Team::None) throw ArgumentException("team");
    return PickSpawnPoint(team == Team::Ct ? ctZones : trZones, rank, players);
}

}  // namespace game
