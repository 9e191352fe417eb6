#pragma once

#include <map>
#include <memory>

#include "core/singleton.h"
#include "core/world/team.h"
#include "player/ragdoll/ragdoll_settings.h"

namespace game {

class PlayerCharacters;
class RagdollController;
class RagdollPool;
class RoomPlayer;
struct HitsMessage;
struct RagdollSpawnInfo;

// Puts a ragdoll in the place of each player who dies, on every client for itself. All of them are built when
// the match begins.
class RagdollManager : public LazySingleton<RagdollManager> {
public:
    RagdollManager();
    ~RagdollManager() override;

    // Called once a match. Makes as many ragdolls for each skin as a team can have players.
    void Init(const PlayerCharacters& ctCharacters, const PlayerCharacters& trCharacters, int maxTeamSize,
              const RagdollSettings& settings);

    // The player's body falls, pushed by the hits that killed them. The shooter may be nobody. When no
    // ragdoll is left, an error line says so, and nothing falls.
    void Simulate(const RagdollSpawnInfo& spawnInfo, const HitsMessage& hits, const RoomPlayer& shooter);
    // The ragdoll that falls or lies for a player; missing once it is gone.
    Ref<RagdollController> GetPlayerRagdoll(int playerId) const;
    // Takes a ragdoll back. One that isn't lent stays as it is.
    void ReturnToPool(const Ref<RagdollController>& ragdoll);

    void OnRemoved() override;

private:
    RagdollPool& GetPool(Team team) const;
    void OnModelDetailChanged();

    std::unique_ptr<RagdollPool> ctPool;
    std::unique_ptr<RagdollPool> trPool;
    std::map<int, Ref<RagdollController>> ragdolls;
};

}  // namespace game
