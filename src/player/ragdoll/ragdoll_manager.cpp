#include "player/ragdoll/ragdoll_manager.h"

#include "core/log/tagged_logger.h"
#include "player/player_resources.h"
#include "player/ragdoll/ragdoll_pool.h"
#include "player/ragdoll/ragdoll_spawn_info.h"
#include "room/room_player.h"
#include "settings/video_settings_manager.h"

namespace game {

RagdollSpawnInfo::RagdollSpawnInfo(int playerId, const std::string& characterId,
                                   const Ref<game::BipedMap>& bipedMap, Vector3 velocity)
    : PlayerId(playerId), BipedMap(bipedMap), Velocity(velocity) {
    const PlayerResources::Id id = PlayerResources::ParseId(characterId);
    Team = id.Team;
    Skin = id.Skin;
}

RagdollManager::RagdollManager() = default;
RagdollManager::~RagdollManager() = default;

void RagdollManager::Init(const PlayerCharacters& ctCharacters, const PlayerCharacters& trCharacters,
                          int maxTeamSize, const RagdollSettings& settings) {
    ctPool = std::make_unique<RagdollPool>(ctCharacters, maxTeamSize, settings);
    trPool = std::make_unique<RagdollPool>(trCharacters, maxTeamSize, settings);
    VideoSettingsManager::Instance()->ModelDetailChanged.Add(this, &RagdollManager::OnModelDetailChanged);
}

void RagdollManager::OnRemoved() {
    LazySingleton::OnRemoved();
    VideoSettingsManager::Instance()->ModelDetailChanged.Remove(this, &RagdollManager::OnModelDetailChanged);
}

void RagdollManager::OnModelDetailChanged() {
    ctPool->Refresh();
    trPool->Refresh();
}

RagdollPool& RagdollManager::GetPool(Team team) const {
    if (team == Team::Ct) return *ctPool;
    if (team == Team::Tr) return *trPool;
    throw Exception(FormatText("Team {0} is not supported", team));
}

void RagdollManager::Simulate(const RagdollSpawnInfo& spawnInfo, const HitsMessage& hits,
                              const RoomPlayer& shooter) {
    RagdollPool& pool = GetPool(spawnInfo.Team);
    if (const Ref<RagdollController> before = GetPlayerRagdoll(spawnInfo.PlayerId)) ReturnToPool(before);
    if (pool.IsEmpty(spawnInfo.Skin))
        return LoggerOf<RagdollManager>().Error("No free ragdoll, please use correct max team size");
    const Ref<RagdollController> ragdoll = pool.Get(spawnInfo.Skin);
    ragdoll->Initialize(spawnInfo.Team, spawnInfo.PlayerId);
    // Known before it falls: it may come back at once.
    ragdolls[spawnInfo.PlayerId] = ragdoll;
    ragdoll->Simulate(*spawnInfo.BipedMap, spawnInfo.Velocity, hits, shooter && shooter.IsLocal());
}

Ref<RagdollController> RagdollManager::GetPlayerRagdoll(int playerId) const {
    const auto found = ragdolls.find(playerId);
    return found == ragdolls.end() ? nullptr : found->second;
}

void RagdollManager::ReturnToPool(const Ref<RagdollController>& ragdoll) {
    if (GetPlayerRagdoll(ragdoll->PlayerId()) != ragdoll) return;
    ragdolls.erase(ragdoll->PlayerId());
    GetPool(ragdoll->GetTeam()).Return(ragdoll);
}

}  // namespace game
