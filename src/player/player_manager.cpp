#include "player/player_manager.h"

#include <algorithm>

#include "core/log/tagged_logger.h"
#include "engine/render/material.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "player/player_controller.h"
#include "player/player_pool.h"
#include "player/player_resources.h"
#include "player/replication/network_controller.h"
#include "settings/video_settings_manager.h"

namespace game {

// What one listener throws doesn't keep the others from hearing.
template <class F>
static void Guarded(F&& call) {
    try {
        call();
    } catch (...) {
        LoggerOf<PlayerManager>().Error(std::current_exception());
    }
}

PlayerManager::PlayerManager() = default;
PlayerManager::~PlayerManager() = default;

void PlayerManager::Init(const std::string& ctArms, const PlayerCharacters& ctCharacters, int ctPoolSize,
                         const std::string& trArms, const PlayerCharacters& trCharacters, int trPoolSize,
                         const std::vector<const ClassInfo*>& controllerTypes) {
    playerTemplate = PlayerResources::LoadPlayerTemplate();
    ctPool = std::make_unique<PlayerPool>(playerTemplate, ctArms, ctCharacters, ctPoolSize, controllerTypes);
    trPool = std::make_unique<PlayerPool>(playerTemplate, trArms, trCharacters, trPoolSize, controllerTypes);
    const Ref<VideoSettingsManager>& settings = VideoSettingsManager::Instance();
    settings->ModelDetailChanged.Add(this, &PlayerManager::OnModelDetailChanged);
    settings->ShaderDetailChanged.Add(this, &PlayerManager::OnShaderDetailChanged);
}

void PlayerManager::OnRemoved() {
    LazySingleton::OnRemoved();
    const Ref<VideoSettingsManager>& settings = VideoSettingsManager::Instance();
    settings->ModelDetailChanged.Remove(this, &PlayerManager::OnModelDetailChanged);
    settings->ShaderDetailChanged.Remove(this, &PlayerManager::OnShaderDetailChanged);
}

void PlayerManager::AddListener(const Ref<IPlayerListener>& listener) {
    if (std::ranges::find(listeners, listener) == listeners.end()) listeners.push_back(listener);
}

void PlayerManager::Instantiate(Team team, Vector3 position, const Quaternion& rotation, int health,
                                int armor, bool helmet, bool untouchable, float untouchableDuration) {
    if (controller) throw Exception("Player already instantiated, destroy before");
    if (arriving) arriving->DestroyPlayer();
    const RoomPlayer local = RoomClient::Current().LocalPlayer();
    PlayerProperties::SetHealth(local, 0);
    PlayerProperties::SetArmor(local, 0);
    PlayerProperties::SetHelmet(local, false);
    PlayerProperties::SetUntouchable(local, false);
    const Ref<Object> object =
        RoomClient::Current().Objects().Instantiate(GetFreeId(team), position, rotation);
    arriving = GetRequiredComponent<PlayerController>(*object);
    arriving->Instantiate(health, armor, helmet, untouchable, untouchableDuration);
}

Ref<PlayerController> PlayerManager::GetController(int playerId) const {
    const auto found = remotePlayers.find(playerId);
    return found == remotePlayers.end() ? nullptr : found->second;
}

// --- objects for the room ---

std::vector<std::string> PlayerManager::GetIds() const {
    std::vector<std::string> ids;
    for (const Team team : {Team::Tr, Team::Ct}) {
        for (const std::string& skin : GetPool(team).Skins())
            ids.push_back(PlayerResources::MakeId(team, skin));
    }
    return ids;
}

Ref<Object> PlayerManager::Template() const {
    return &playerTemplate->GetObject();
}

std::string PlayerManager::GetFreeId(Team team) const {
    return PlayerResources::MakeId(team, GetPool(team).GetFreeSkin());
}

PlayerPool& PlayerManager::GetPool(Team team) const {
    if (team == Team::None) throw InvalidOperationException("Can't get Player for None team");
    return team == Team::Ct ? *ctPool : *trPool;
}

Ref<Object> PlayerManager::GetFromPool(const std::string& id, Vector3 position, const Quaternion& rotation) {
    const PlayerResources::Id parsed = PlayerResources::ParseId(id);
    const Ref<PlayerController> player = GetPool(parsed.Team).Get(parsed.Skin);
    const Ref<Object> object = &player->GetObject();
    object->SetName(id);
    object->SetActive(true);
    object->SetPosition(position);
    object->SetRotation(rotation);
    player->Initialize(parsed.Team);
    return object;
}

void PlayerManager::ReturnToPool(const Ref<Object>& object) {
    const Ref<PlayerController> player = object->Find<PlayerController>();
    if (!player) {
        return LoggerOf<PlayerManager>().Error(
            FormatText("Can't return to pool {0}, Player not found", object->Describe()));
    }
    PlayerPool& pool = GetPool(PlayerResources::ParseId(object->Name()).Team);
    player->OnReturnToPool();
    object->SetActive(false);
    pool.Return(player);
}

Ref<Material> PlayerManager::GetUntouchableMaterial(const Ref<Material>& material,
                                                    const Ref<Material>& reference) {
    for (const auto& [normal, untouchable] : untouchableMaterials) {
        if (normal == material) return untouchable;
    }
    const Ref<Material> copy = reference->Copy();
    copy->SetMainTexture(material->MainTexture());
    untouchableMaterials.emplace_back(material, copy);
    return copy;
}

// --- what players tell of themselves ---

void PlayerManager::Tell(void (IPlayerListener::*operation)(const Ref<PlayerController>&),
                         const Ref<PlayerController>& player) {
    // More of them may come meanwhile.
    for (size_t i = 0; i < listeners.size(); ++i) {
        const Ref<IPlayerListener> listener = listeners[i];
        if (listener) Guarded([&] { ((*listener).*operation)(player); });
    }
}

bool PlayerManager::BeginLife(const Ref<PlayerController>& player, const RoomMessageInfo& info) {
    if (!births.Count(info)) return false;
    const Ref<PlayerController> last = std::exchange(lives[player->PlayerId()], player);
    // The last life's object may have become another player's.
    if (last && last != player && last->PlayerId() == player->PlayerId()) last->Leave();
    return true;
}

void PlayerManager::EndLifeOfOtherTeam(const RoomPlayer& player) {
    const auto found = lives.find(player.Number());
    if (player.IsLocal() || found == lives.end()) return;
    const Ref<PlayerController>& life = found->second;
    if (!life || life->PlayerId() != player.Number() || !life->IsPresent() ||
        life->GetTeam() == PlayerPropertiesExtensions::GetTeam(player))
        return;
    PlayerProperties::SetHealth(player, 0);
    life->Leave();
}

void PlayerManager::OnPhotonInstantiate(const Ref<PlayerController>& player) {
    for (const auto& listener : PlayerInstantiatedEvent.Listeners()) Guarded([&] { listener(player); });
}

void PlayerManager::OnLocalInstantiateEvent(const Ref<PlayerController>& player) {
    if (!player->IsMine())
        return LoggerOf<PlayerManager>().Error("Incorrent local instantiate event, actual remote player");
    if (player == controller)
        return LoggerOf<PlayerManager>().Error("OnLocalInstantiateEvent already called.");
    LoggerOf<PlayerManager>().Info("OnLocalInstantiateEvent");
    if (controller) controller->DestroyPlayer();
    controller = player;
    arriving = nullptr;
    if (player->PlayerViewId() != lastLocalViewId) {
        lastLocalViewId = player->PlayerViewId();
        return Tell(&IPlayerListener::OnPlayerSpawned, player);
    }
    // The room still had the object from before the connection was lost.
    LoggerOf<PlayerManager>().Info("Reconnected player detected");
    player->DestroyReconnectedInstance();
    controller = nullptr;
}

void PlayerManager::OnRemoteInstantiateEvent(const Ref<PlayerController>& player) {
    remotePlayers[player->PlayerId()] = player;
    Tell(&IPlayerListener::OnRemotePlayerSpawned, player);
}

void PlayerManager::OnLocalDestroyEvent(const Ref<PlayerController>& player) {
    LoggerOf<PlayerManager>().Info("OnLocalDestroyEvent");
    const bool hasLived = player == controller;
    if (!hasLived && player != arriving) return LoggerOf<PlayerManager>().Info("Incorrect player");
    (hasLived ? controller : arriving) = nullptr;
    for (const auto& listener : PlayerDestroyedEvent.Listeners()) Guarded([&] { listener(player); });
    if (hasLived) Tell(&IPlayerListener::OnPlayerDestroyed, player);
}

void PlayerManager::OnRemoteDestroyEvent(const Ref<PlayerController>& player, int playerId) {
    // The player may have another object already.
    if (GetController(playerId) == player) remotePlayers.erase(playerId);
    Tell(&IPlayerListener::OnRemotePlayerDestroyed, player);
}

// --- settings and pauses ---

void PlayerManager::ResetSerial() {
    if (controller) controller->NetworkController()->ResetSerial();
}

void PlayerManager::OnModelDetailChanged() {
    ctPool->RefreshLods();
    trPool->RefreshLods();
    ResetSerial();
}

void PlayerManager::OnShaderDetailChanged() {
    ctPool->Refresh();
    trPool->Refresh();
    ResetSerial();
}

}  // namespace game
