#pragma once

#include "core/world/team.h"
#include "engine/objects/component.h"

namespace game {

class FlagSpawnPoint;
class RigidBody;

// A team's flag as it stands in the level. Nobody sees it while somebody carries it. Each client lets it fall
// by itself, so its places may differ a little.
class DroppedFlagController : public Component {
public:
    // Called once.
    void OnPreInitialize(Team newTeam);
    void Spawn(const FlagSpawnPoint& point);
    void Throw(Vector3 position);
    void Pickup() { OnReturnToPool(); }
    void OnReturnToPool();

    game::Team Team() const { return team; }
    Object& Transform() const { return GetObject(); }

    void OnFrame() override { UpdateMusic(); }

private:
    void ShowAt(Vector3 position);
    // Plays or stops the flag's music: it plays for the enemy.
    void UpdateMusic();

    game::Team team = game::Team::None;
    Ref<RigidBody> body;
};

}  // namespace game
