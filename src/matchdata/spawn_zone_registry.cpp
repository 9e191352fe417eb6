#include "matchdata/spawn_zone_registry.h"

#include <algorithm>

#include "engine/base/error.h"
#include "engine/maths/random.h"
#include "engine/objects/scene.h"
#include "engine/physics/character_mover.h"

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
    // One with a rank beyond the zones shares with others.
    const int step = std::clamp(players, 1, int(zones.size()));
    const int first = rank % step;
    const int count = (int(zones.size()) - first + step - 1) / step;
    SpawnPoint point;
    for (int attempt = 0; attempt < 8; ++attempt) {
        point = zones[first + Random::Range(0, count) * step]->RandomPoint();
        // Low enough to find also those on whose head it is.
        const auto others = Physics::OverlapSphere(point.position + Vector3::Up * 0.3f, 0.5f,
                                                   Layers::MaskOf(Layers::Default));
        if (std::ranges::none_of(others, [](const Ref<Collider>& other) {
                return dynamic_cast<const CharacterMover*>(other.OrNull());
            }))
            break;
    }
    return point;
}

}  // namespace game
