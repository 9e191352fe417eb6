#include "player/radar/radar_manager.h"

#include <algorithm>

#include "core/rooms/photon_network_extension.h"
#include "engine/objects/loop.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "player/drops/weapon_drop_manager.h"
#include "player/drops/weapon_occlusion_controller.h"
#include "player/hits/hit_manager.h"
#include "player/occlusion/object_occlusion_controller.h"
#include "player/occlusion/occlusion_control.h"
#include "player/occlusion/player_occlusion_controller.h"
#include "player/player_controller.h"
#include "player/player_manager.h"

namespace game {

namespace {

template <class Reports, class T>
void RemoveFromAll(Reports& reports, const T& value) {
    for (auto& [reporter, values] : reports) values.erase(value);
}

template <class Reports, class T>
void RemoveFrom(Reports& reports, const RoomPlayer& reporter, const T& value) {
    const auto found = reports.find(reporter);
    if (found != reports.end()) found->second.erase(value);
}

// Somebody of the team has it in sight.
template <class Reports, class T>
bool IsSpotted(const Reports& reports, const T& value, Team team) {
    for (const auto& [reporter, values] : reports) {
        if (values.contains(value) && PlayerPropertiesExtensions::GetTeam(reporter) == team) return true;
    }
    return false;
}

}  // namespace

// --- what there is ---

void RadarManager::OnCreate() {
    PhotonNetworkExtension::Listeners->Add(this);
    OcclusionControl::Instance()->AddListener(this);
    HitManager::Instance()->AddListener(this);
    PlayerManager::Instance()->AddListener(this);
}

void RadarManager::OnRemoved() {
    ScenePhotonBehavior::OnRemoved();
    PhotonNetworkExtension::Listeners->Remove(this);
}

void RadarManager::OnInstantiate(const RoomList&) {
    Subscribe(true);
}

void RadarManager::OnReturnToPool() {
    ScenePhotonBehavior::OnReturnToPool();
    Subscribe(false);
    spottedEnemies.clear();
    diedPlayers.clear();
    lastPositions.clear();
    spottedPositions.clear();
    spottedWeapons.clear();
    spottedObjects.clear();
    radarObjects.clear();
}

void RadarManager::Subscribe(bool on) {
    const auto listen = [&](auto& event, auto operation) {
        if (on) {
            event.Add(this, operation);
        } else {
            event.Remove(this, operation);
        }
    };
    if (WeaponDropManager::IsInitialized()) {
        const Ref<WeaponDropManager>& drops = WeaponDropManager::Instance();
        listen(drops->WeaponTakeEvent, &RadarManager::HandleWeaponTake);
        listen(drops->WeaponDropEvent, &RadarManager::HandleWeaponDrop);
        listen(drops->ClearEvent, &RadarManager::HandleWeaponsClear);
    }
    const Ref<OcclusionControl>& occlusion = OcclusionControl::Instance();
    listen(occlusion->RegisteredEvent, &RadarManager::HandleOccludeeRegistered);
    listen(occlusion->UnregisteredEvent, &RadarManager::HandleOccludeeUnregistered);
}

void RadarManager::AddDrawer(const std::shared_ptr<IRadarWeaponDrawer>& drawer) {
    if (!drawers.emplace(drawer->WeaponId(), drawer).second)
        throw DuplicateKeyException(ToText(drawer->WeaponId()));
}

void RadarManager::AddDrawer(const std::shared_ptr<IRadarObjectDrawer>& drawer) {
    if (!objectDrawers.emplace(drawer->Name(), drawer).second) throw DuplicateKeyException(drawer->Name());
}

void RadarManager::HandleWeaponDrop(const Ref<WeaponDropController>& weapon,
                                    const WeaponDropMessage& message) {
    if (drawers.contains(message.weaponId)) droppedWeapons[weapon->DropId()] = weapon;
}

void RadarManager::HandleWeaponTake(const WeaponTakeMessage& take, const WeaponDropMessage& message) {
    if (!drawers.contains(message.weaponId)) return;
    RemoveFromAll(spottedWeapons, take.dropId);
    droppedWeapons.erase(take.dropId);
}

void RadarManager::HandleWeaponsClear() {
    droppedWeapons.clear();
}

void RadarManager::HandleOccludeeRegistered(ObjectOccludee& occludee) {
    if (!objectDrawers.contains(occludee.GetObject().Name())) return;
    if (std::ranges::find(radarObjects, &occludee) == radarObjects.end()) radarObjects.push_back(&occludee);
}

void RadarManager::HandleOccludeeUnregistered(ObjectOccludee& occludee) {
    std::erase(radarObjects, &occludee);
}

// --- what the player of this client sees ---

void RadarManager::Report(ObjectOccludee& occludee, bool visible) {
    // Who watches somebody else reports nothing.
    if (!playerController || !playerController->IsMine()) return;
    if (const auto* player = dynamic_cast<PlayerOcclusionController*>(&occludee)) {
        const PlayerController& seen = *player->PlayerController();
        if (seen.GetTeam() == playerController->GetTeam()) return;
        CallAll(visible ? &RadarManager::EnemySpottedViaServer : &RadarManager::EnemyLostViaServer,
                seen.Player());
    } else if (dynamic_cast<WeaponOcclusionController*>(&occludee)) {
        const Ref<WeaponDropController> weapon = occludee.Find<WeaponDropController>();
        if (!weapon || !drawers.contains(weapon->WeaponId())) return;
        const int32_t id = weapon->DropId();
        if (visible) {
            CallAll(&RadarManager::WeaponSpottedViaServer, id, weapon->WeaponId(),
                    weapon->GetObject().Position());
        } else {
            CallAll(&RadarManager::WeaponLostViaServer, id);
        }
    } else if (dynamic_cast<ObjectOcclusionController*>(&occludee)) {
        const std::string& name = occludee.GetObject().Name();
        if (!objectDrawers.contains(name)) return;
        CallAll(visible ? &RadarManager::ObjectSpottedViaServer : &RadarManager::ObjectLostViaServer, name);
    }
}

// --- what the players of the room see ---

const RoomCalls& RadarManager::Calls() const {
    static const RoomCalls calls{
        {"EnemySpottedViaServer", &RadarManager::EnemySpottedViaServer, RoomSender::Anybody},
        {"EnemyLostViaServer", &RadarManager::EnemyLostViaServer, RoomSender::Anybody},
        {"WeaponSpottedViaServer", &RadarManager::WeaponSpottedViaServer, RoomSender::Anybody},
        {"WeaponLostViaServer", &RadarManager::WeaponLostViaServer, RoomSender::Anybody},
        {"ObjectSpottedViaServer", &RadarManager::ObjectSpottedViaServer, RoomSender::Anybody},
        {"ObjectLostViaServer", &RadarManager::ObjectLostViaServer, RoomSender::Anybody},
    };
    return calls;
}

// The sender, or who is spoken of, may have left meanwhile. Nobody makes enemies of their teammates.
void RadarManager::EnemySpottedViaServer(const RoomPlayer& player, const RoomMessageInfo& info) {
    using Get = PlayerPropertiesExtensions;
    if (!info.sender || !player || Get::GetTeam(info.sender) == Get::GetTeam(player)) return;
    std::set<RoomPlayer>& enemies = spottedEnemies[info.sender];
    if (PlayerManager::Instance()->IsControllerExists(player.Number())) enemies.insert(player);
}

void RadarManager::EnemyLostViaServer(const RoomPlayer& player, const RoomMessageInfo& info) {
    RemoveFrom(spottedEnemies, info.sender, player);
}

void RadarManager::WeaponSpottedViaServer(int32_t dropId, WeaponId, Vector3, const RoomMessageInfo& info) {
    if (info.sender && droppedWeapons.contains(dropId)) spottedWeapons[info.sender].insert(dropId);
}

void RadarManager::WeaponLostViaServer(int32_t dropId, const RoomMessageInfo& info) {
    RemoveFrom(spottedWeapons, info.sender, dropId);
}

void RadarManager::ObjectSpottedViaServer(const std::string& name, const RoomMessageInfo& info) {
    if (info.sender && objectDrawers.contains(name)) spottedObjects[info.sender].insert(name);
}

void RadarManager::ObjectLostViaServer(const std::string& name, const RoomMessageInfo& info) {
    RemoveFrom(spottedObjects, info.sender, name);
}

// --- who is forgotten, and how far ---

void RadarManager::ForgetEnemy(const RoomPlayer& player) {
    RemoveFromAll(spottedEnemies, player);
    spottedEnemies.erase(player);
}

void RadarManager::ForgetAll(const RoomPlayer& player) {
    ForgetEnemy(player);
    spottedWeapons.erase(player);
    spottedObjects.erase(player);
    spottedPositions.erase(player);
    lastPositions.erase(player);
}

void RadarManager::OnHitEvent(const HitEventArgs& hit) {
    const RoomPlayer& victim = hit.Victim;
    if (!PlayerProperties::IsDead(victim)) return;
    ForgetAll(victim);
    if (victim.IsLocal()) return;
    if (const auto info = CreatePlayerInfo(victim, hit.Time, false)) diedPlayers[victim] = *info;
}

void RadarManager::OnSuicideEvent(const RoomPlayer& player) {
    ForgetEnemy(player);
}

void RadarManager::OnPlayerDestroyed(const Ref<PlayerController>& player) {
    ForgetAll(player->Player());
}

void RadarManager::OnPlayerLeft(const RoomPlayer& player) {
    ForgetAll(player);
    diedPlayers.erase(player);
}

void RadarManager::SetPlayerController(const Ref<PlayerController>& player) {
    playerController = player;
    lastPositions.clear();
    spottedPositions.clear();
    // Nobody was told of what came into sight while another player was followed.
    if (player && player->IsMine()) OcclusionControl::Instance()->TellAgain();
}

// --- what one team knows ---

std::optional<RadarState::PlayerInfo> RadarManager::CreatePlayerInfo(const RoomPlayer& player, double time,
                                                                     bool requireVisible) const {
    if (!player) {
        log.Error("Player is null, something went wrong!");
        return std::nullopt;
    }
    const Ref<PlayerController> controller = PlayerManager::Instance()->GetController(player.Number());
    if (!controller || (requireVisible && !controller->IsCharacterVisible())) return std::nullopt;
    return RadarState::PlayerInfo{PlayerPropertiesExtensions::GetTeam(player), time,
                                  controller->GetObject().Position()};
}

RadarState RadarManager::GetState(float timeout) {
    // These move enemies that have gone out of sight to the last positions.
    std::set<RoomPlayer> enemies = CollectEnemies();
    std::erase_if(diedPlayers, [now = RoomClient::Current().Time(), timeout](const auto& died) {
        return now - died.second.Time > timeout;
    });
    std::erase_if(lastPositions, [now = Time::Now(), timeout](const auto& last) {
        return now - float(last.second.Time) > timeout;
    });
    return {CollectTeammates(), std::move(enemies), diedPlayers,
            lastPositions,      CollectWeapons(),   CollectObjects()};
}

std::vector<RoomPlayer> RadarManager::CollectTeammates() const {
    std::vector<RoomPlayer> teammates = RoomClient::Current().Players();
    std::erase_if(teammates, [&](const RoomPlayer& player) {
        return player.Number() == playerController->PlayerId() || PlayerProperties::IsDead(player) ||
               PlayerPropertiesExtensions::GetTeam(player) != playerController->GetTeam();
    });
    return teammates;
}

std::set<RoomPlayer> RadarManager::CollectEnemies() {
    std::set<RoomPlayer> enemies;
    for (const auto& [reporter, spotted] : spottedEnemies) {
        if (PlayerPropertiesExtensions::GetTeam(reporter) == playerController->GetTeam())
            enemies.insert(spotted.begin(), spotted.end());
    }
    for (const auto& [player, info] : spottedPositions) {
        if (enemies.contains(player)) {
            lastPositions.erase(player);
        } else {
            lastPositions[player] = info;
        }
    }
    spottedPositions.clear();
    for (const RoomPlayer& enemy : enemies) {
        if (const auto info = CreatePlayerInfo(enemy, Time::Now(), true)) spottedPositions[enemy] = *info;
    }
    return enemies;
}

std::vector<RadarState::WeaponInfo> RadarManager::CollectWeapons() const {
    std::vector<RadarState::WeaponInfo> weapons;
    for (const auto& [id, weapon] : droppedWeapons) {
        weapons.push_back({weapon->WeaponId(), weapon->GetObject().Position(),
                           IsSpotted(spottedWeapons, id, playerController->GetTeam())});
    }
    return weapons;
}

std::vector<RadarState::ObjectInfo> RadarManager::CollectObjects() const {
    std::vector<RadarState::ObjectInfo> objects;
    for (const Ref<ObjectOccludee>& occludee : radarObjects) {
        const std::string& name = occludee->GetObject().Name();
        objects.push_back({name, occludee->GetObject().Position(),
                           IsSpotted(spottedObjects, name, playerController->GetTeam())});
    }
    return objects;
}

}  // namespace game
