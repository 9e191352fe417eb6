// What becomes of the players: teams, spawns, weapons, hits and kills.
#include <algorithm>
#include <limits>

#include "backend/services/friends/orvex_friends_service.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "core/log/start_timings.h"
#include "core/log/tagged_logger.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/graphics/device.h"
#include "engine/objects/loop.h"
#include "engine/render/camera.h"
#include "match/game_controller.h"
#include "match/team_select_hud.h"
#include "matchdata/current_room.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "matchdata/voice/voice_manager.h"
#include "matchdata/weapon_buy_policy.h"
#include "modes/level_definition.h"
#include "player/camera/kill_camera.h"
#include "player/movement/movement_controller.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "player/ragdoll/ragdoll_controller.h"
#include "player/ragdoll/ragdoll_manager.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_manager.h"
#include "player/weapons/weapon_material_manager.h"
#include "room/room_client.h"
#include "weapons/weapon_parameters.h"

namespace game {

RoomPlayer GameController::Player() const {
    return RoomClient::Current().LocalPlayer();
}

// --- teams ---

void GameController::OnGameInit() {
    teamScores.Adopt(CurrentRoom());
    if (!IsTeamSelectSupported()) return;
    if (PlayerPropertiesExtensions::IsHuman(Player())) {
        teamSelectHud->Open();
        StartTimings::Reached("choice of a team");
    } else {
        ChangeTeamByRandom();
    }
}

Team GameController::GetTeam() const {
    return PlayerPropertiesExtensions::GetTeam(Player());
}

bool GameController::IsEnemyPlayer(const RoomPlayer& player) const {
    return PlayerPropertiesExtensions::GetTeam(player) != GetTeam();
}

bool GameController::IsFriendPlayer(const RoomPlayer& player) {
    const Ref<OrvexMatchmakingService> lobbies = OrvexMatchmakingService::Instance();
    if (player.IsLocal() || !lobbies) return false;
    const std::string id = player.UserId();
    return (lobbies->IsInLobby() && lobbies->CurrentLobby()->IsLobbyMember(id)) ||
           OrvexFriendsService::Instance()->GetFriend(id);
}

bool GameController::CanChangeTeamTo(Team team) const {
    if (team == Team::None) {
        LoggerOf<GameController>().Error("Invalid argument, can't change team to None");
        return false;
    }
    int mates = 0, others = 0;
    bool hasFriend = false;
    for (const RoomPlayer& player : RoomClient::Current().Players()) {
        const Team side = PlayerPropertiesExtensions::GetTeam(player);
        if (player.IsLocal() || side == Team::None) continue;
        // Players whom the computer plays make room: all of them can stand on the other side.
        const bool isMate = side == team && PlayerPropertiesExtensions::IsHuman(player);
        ++(isMate ? mates : others);
        hasFriend |= isMate && IsFriendPlayer(player);
    }
    // Before the fight friends don't wait for opponents, who come to a public match by themselves.
    const bool isFilling = GetCurrentStateId() < GameStateId::GameStarting &&
                           RoomPropertiesExtensions::GetGameType(CurrentRoom()) == GameType::Public;
    return mates <= others || (hasFriend && isFilling && mates < MaxTeamSize());
}

void GameController::ChangeTeamByRandom() {
    // Many may do so at once, as at the beginning of the next match, before they hear of each other: those
    // without a team are taken to choose in the order of their numbers.
    std::vector<RoomPlayer> players = RoomClient::Current().Players();
    std::ranges::sort(players, {}, &RoomPlayer::Number);
    int ct = PlayerPropertiesExtensions::GetCtPlayersCount(players);
    int tr = PlayerPropertiesExtensions::GetTrPlayersCount(players);
    for (const RoomPlayer& player : players) {
        if (player == Player()) break;
        if (PlayerPropertiesExtensions::GetTeam(player) == Team::None) ++(tr < ct ? tr : ct);
    }
    ChangeTeamTo(tr < ct ? Team::Tr : Team::Ct);
}

void GameController::ChangeTeamTo(Team team) {
    const Team current = GetTeam();
    if (team == current) return teamSelectHud->Close();
    PlayerPropertiesExtensions::SetTeam(Player(), team);
    if (current == Team::None) {
        OnTeamSelected();
    } else {
        OnTeamChanged();
    }
}

void GameController::OnTeamSelected() {
    teamSelectedTime = Time::Now();
    MovePlayerToSpawnPoint();
    VoiceManager::Instance()->RefreshState();
}

void GameController::OnTeamChanged() {
    VoiceManager::Instance()->RefreshState();
}

float GameController::GetPlayInGameTime() const {
    return teamSelectedTime > 0 ? Time::Now() - teamSelectedTime : 0;
}

int GameController::GetEarnedXp() const {
    return int(float(std::max(PlayerPropertiesExtensions::GetScore(Player()), 0)) * _levelUpXpMultiplier);
}

// --- spawns ---

void GameController::SpawnPlayer() {
    LoggerOf<GameController>().Info("SpawnPlayer");
    const Team team = GetTeam();
    if (team == Team::None) return LoggerOf<GameController>().Info("Team None, skip spawn");
    if (playerController) DestroyPlayer();
    if (CanSpawnPlayer()) {
        InstantiatePlayer(team, GetSpawnPoint());
    } else {
        LoggerOf<GameController>().Info("Can't spawn player, state rejected");
    }
}

void GameController::InstantiatePlayer(Team team, const SpawnPoint& point) {
    LoggerOf<GameController>().Info("InstantiatePlayer");
    PlayerManager::Instance()->Instantiate(team, point.position, point.rotation, 100, 100, true, false,
                                           std::numeric_limits<float>::max());
}

Routine GameController::RespawnRoutine(float extraSeconds) {
    co_yield Wait::Seconds(_respawnTime + extraSeconds);
    if (!IsPlayerAlive() || PlayerProperties::IsDead(Player())) SpawnPlayer();
}

void GameController::OnReconnected() {
    teamScores.Adopt(CurrentRoom());
    // Nobody has told this client who changed teams and who scored meanwhile.
    RefreshPlayers();
    RefreshTeamScores();
    StartStateMachine();
    // What was sent when the room was lost, such as a spawn, has never arrived. Whoever was alive has died of
    // it and is back by then.
    if (_respawnTime > 0) StartRoutine(RespawnRoutine(2));
}

void GameController::DestroyPlayer() {
    LoggerOf<GameController>().Info("DestroyPlayer");
    if (playerController) playerController->DestroyPlayer();
}

void GameController::KillPlayer() {
    if (playerController) playerController->Die();
}

void GameController::EndFall() {
    if (!playerController) return;
    Object& body = playerController->Transform();
    if (playerController->MovementController()->CharacterMover()->IsGrounded()) {
        foothold = body.Position();
    } else if (body.Position().y < LevelDefinition::Bottom) {
        // What they carry falls where others can reach it.
        body.SetPosition(foothold);
        KillPlayer();
    }
}

int GameController::RankInTeam() const {
    const std::vector<RoomPlayer> team =
        PlayerPropertiesExtensions::GetByTeam(RoomClient::Current().Players(), GetTeam(), false);
    return int(std::ranges::count_if(team, [&](const RoomPlayer& other) { return other < Player(); }));
}

SpawnPoint GameController::GetSpawnPoint() const {
    return spawnZones->GetSpawnPoint(GetTeam(), RankInTeam(), MaxTeamSize());
}

static void PlaceAbove(const Ref<Camera>& camera, const SpawnPoint& point) {
    camera->GetObject().SetPosition(point.position + Vector3{0, 2, 0});
}

void GameController::MovePlayerToSpawnPoint() {
    PlaceAbove(mainCamera, GetSpawnPoint());
}

void GameController::PlaceAtStartPoint() {
    PlaceAbove(mainCamera, spawnZones->GetSpawnPoint(Team::Tr));
}

void GameController::OnRemotePlayerSpawned(const Ref<game::PlayerController>& player) {
    PlayerPropertiesExtensions::ClearHitsLog(player->Player());
}

void GameController::StartUntouchableTimer(float seconds) {
    StopRoutine(untouchableRoutine);
    untouchableRoutine = StartRoutine(UntouchableTimerRoutine(seconds));
}

Routine GameController::UntouchableTimerRoutine(float seconds) {
    co_yield Wait::Seconds(seconds);
    untouchableRoutine = nullptr;
    EndUntouchable();
}

void GameController::EndUntouchable() {
    StopRoutine(std::exchange(untouchableRoutine, nullptr));
    isUntouchableEnded = true;
    if (playerController) playerController->CancelUntouchable();
}

// --- weapons ---

bool GameController::IsGrenadsSupported() const {
    return std::ranges::any_of(allWeapons, [](const Ref<WeaponParameters>& weapon) {
        return WeaponIdExtensions::IsGrenade(weapon->Id());
    });
}

const Ref<WeaponParameters>& GameController::GetWeaponParameters(WeaponId id) const {
    const auto found = weaponsById.find(id);
    if (found == weaponsById.end()) throw KeyNotFoundException(ToText(id));
    return found->second;
}

std::vector<Ref<WeaponParameters>> GameController::GetPlayerWeapons() const {
    std::vector<Ref<WeaponParameters>> weapons;
    if (!playerController) {
        LoggerOf<GameController>().Warning("Can't get weapon's, player not spawned");
        return weapons;
    }
    for (const Ref<WeaponController>& weapon : playerController->WeaponryController()->GetWeapons())
        weapons.push_back(weapon->WeaponParameters());
    return weapons;
}

void GameController::GiveDefaultKnife() {
    SetPlayerWeapon(WeaponMaterialManager::Instance()->GetEquippedKnifeId());
}

Ref<WeaponController> GameController::GetLocalWeapon(WeaponId id) const {
    return WeaponManager::Instance()->GetLocal(id);
}

// Each step leaves a line in the log: the last one tells where it has failed.
void GameController::SetPlayerWeapon(WeaponId id) {
    LoggerOf<GameController>().Info("SetPlayerWeapon " + ToText(id));
    if (!playerController) return LoggerOf<GameController>().Warning("Can't set weapon, player not spawned");
    const Ref<WeaponController> weapon = GetLocalWeapon(id);
    Log::Info("", "Set PlayerWeapon 2");
    if (!weapon) return LoggerOf<GameController>().Error("Weapon is null");
    playerController->WeaponryController()->SetWeapon(weapon, WeaponSetMode::SetAndTake);
    Log::Info("", "Set PlayerWeapon 3");
}

void GameController::SetPlayerWeapon(const SavedWeapon& saved) {
    LoggerOf<GameController>().Info("SetPlayerWeapon " + ToText(saved.WeaponId));
    if (!playerController) return LoggerOf<GameController>().Warning("Can't set weapon, player not spawned");
    if (saved.OwnerId == playerController->PlayerId() &&
        saved.SkinId !=
            WeaponMaterialManager::Instance()->GetEquippedSkinId(playerController->GetTeam(), saved.WeaponId))
        throw Exception("Unknown skin");
    playerController->WeaponryController()->SetWeapon(
        WeaponManager::Instance()->Get(saved.WeaponId, saved.OwnerId, saved.SkinId),
        WeaponSetMode::SetAndTake);
}

void GameController::SetPlayerWeaponConsole(WeaponId id) {
    LoggerOf<GameController>().Info("SetPlayerWeapon with debug console " + ToText(id));
    if (!playerController) return LoggerOf<GameController>().Warning("Can't set weapon, player not spawned");
    playerController->WeaponryController()->SetWeapon(GetLocalWeapon(id), WeaponSetMode::SetAndTake);
}

bool GameController::CanBuyWeapon(const Ref<WeaponParameters>& weapon) const {
    return WeaponBuyPolicy::CanBuy(*weapon);
}

void GameController::BuyWeapon(const Ref<WeaponParameters>& weapon) {
    if (CanBuyWeapon(weapon)) SetPlayerWeapon(weapon->Id());
}

void GameController::StartWeaponBuyTimer(double start, float duration) {
    StopRoutine(weaponBuyRoutine);
    weaponBuyRoutine = StartRoutine(WeaponBuyCoroutine(start, duration));
}

// --- hits and kills ---

void GameController::OnHitEvent(const HitEventArgs& hit) {
    using Log = PlayerPropertiesExtensions;
    Log::AddHitDamage(hit.Victim, hit.Shooter, hit.Damage);
    if (hit.Shooter.IsLocal()) OnLocalPlayerHit(hit);
    if (!PlayerProperties::IsDead(hit.Victim)) return;

    const int taken = Log::GetDamageFrom(hit.Victim, hit.Shooter);
    const int given = Log::GetDamageFrom(hit.Shooter, Player());
    const RoomPlayer assistant = Log::GetAssistsPlayer(hit.Victim, hit.Shooter, AssistMinDamage);
    LogKill(hit, assistant);
    if (hit.Shooter.IsLocal()) {
        OnPlayerKilled(hit);
        PlayerKilledEvent.Invoke(hit);
    } else {
        OnOtherPlayerKilled(hit);
    }
    if (assistant && assistant.IsLocal()) {
        OnPlayerAssist(hit);
        PlayerAssistEvent.Invoke(hit);
    } else if (assistant) {
        OnOtherPlayerAssist(hit);
    }
    if (hit.Victim.IsLocal()) {
        OnPlayerWasKilled(hit, taken, given);
        PlayerWasKilledEvent.Invoke(hit);
    } else {
        OnOtherPlayerWasKilled(hit, taken, given);
    }
}

void GameController::OnLocalPlayerHit(const HitEventArgs&) {
    PlaySound("event:/Game/Common/hitmarker");
}

void GameController::OnPlayerKilled(const HitEventArgs&) {
    PlayerPropertiesExtensions::AddKill(Player());
}

void GameController::OnPlayerAssist(const HitEventArgs&) {
    PlayerPropertiesExtensions::AddAssist(Player());
}

void GameController::OnPlayerWasKilled(const HitEventArgs& kill, int takenDamage, int givenDamage) {
    PlayerPropertiesExtensions::AddDeath(Player());
    // The picture is shown with the killer, a moment later.
    Device::ReadAhead(WeaponAssetNames::GetPreviewImage(*kill.WeaponParameters, kill.SkinDefinition));
    deathRoutine = StartRoutine(PlayerWasKilledRoutine(kill, takenDamage, givenDamage));
}

void GameController::OnSuicideEvent(const RoomPlayer& player) {
    // Somebody who comes back after the match leaves the body there that they had in it: the result stands.
    const bool isOver = RoomPropertiesExtensions::GetGameState(CurrentRoom()) >= GameStateId::Winners;
    if (player.IsLocal() && !isOver) OnPlayerSuicide();
}

void GameController::OnPlayerSuicide() {
    PlayerPropertiesExtensions::AddDeath(Player());
    deathRoutine = StartRoutine(PlayerSuicideRoutine());
}

// --- sounds ---

void GameController::LoadSound(const std::string& path) {
    sounds[path] = SoundEvent(path);
}

void GameController::PlaySound(const std::string& path) {
    // A second one in the same frame would only be louder.
    if (std::exchange(soundFrames[path], Time::FrameCount()) == Time::FrameCount()) return;
    if (!sounds.contains(path)) LoadSound(path);
    sounds[path].PlayOnce();
}

const SoundEvent& GameController::GetSoundDescription(const std::string& path) const {
    const auto found = sounds.find(path);
    if (found == sounds.end()) throw KeyNotFoundException(path);
    return found->second;
}

float GameController::GetSoundLength(const std::string& path) const {
    return float(GetSoundDescription(path).Length()) / 1000;
}

}  // namespace game
