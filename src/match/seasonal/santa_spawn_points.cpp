#include "match/seasonal/santa_spawn_points.h"

#include "engine/maths/random.h"
#include "engine/objects/scene.h"

namespace game {

REGISTER_CLASS(SantaClauseSpawnZone);

SantaSpawnPoints::SantaSpawnPoints() : zones(Scenes::FindComponents<SantaClauseSpawnZone>()) {
    if (zones.empty()) throw InvalidOperationException("SpawnZone's not found");
}

SpawnPoint SantaSpawnPoints::GetRandomPoint() const {
    return PickFreePoint([this]() -> const BaseZone& { return *zones[Random::Range(0, int(zones.size()))]; });
}

}  // namespace game
