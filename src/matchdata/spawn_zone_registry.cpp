#include "matchdata/spawn_zone_registry.h"

#include <algorithm>

#include "engine/base/error.h"
#include "engine/maths/random.h"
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
    const std::vector<Ref<SpawnZone>>& zones = team == Team::Ct ? ctZones : trZones;
    const int share = std::clamp(players, 1, int(zones.size()));
    const int first = rank % share;
    const int count = (int(zones.size()) - first + share - 1) / share;
    return PickFreePoint(
        [&]() -> const BaseZone& { return *zones[first + Random::Range(0, count) * share]; });
}

}  // namespace game
