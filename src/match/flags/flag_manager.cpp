#include "match/flags/flag_manager.h"

#include <algorithm>

#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/physics/physics.h"
#include "match/flags/dropped_flag_controller.h"
#include "match/flags/flag_parameters.h"
#include "match/flags/flag_spawn_point.h"
#include "match/flags/player_flag_controller.h"
#include "matchdata/current_room.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"

namespace game {

// --- its life ---

void FlagManager::OnInstantiate(const RoomList&) {
    if (parameters) return;
    parameters = LoadSettings<FlagParameters>();
    flagPool = std::make_unique<DroppedFlagPool>(Ref<Object>(&GetObject()), parameters);
    MakeFlag(Team::Tr);
    MakeFlag(Team::Ct);
    soundEmitter = std::make_unique<FlagSoundEmitter>(parameters->FlagMusicEvent());
}

void FlagManager::MakeFlag(Team team) {
    const std::vector<Ref<FlagSpawnPoint>> points = Scenes::FindComponents<FlagSpawnPoint>();
    const auto point = std::ranges::find(points, team, [](const auto& each) { return each->Team(); });
    if (point == points.end()) throw Exception("The level has no place for the flag of " + ToText(team));
    (*point)->ShowStand();
    const Ref<Object> object = parameters->DroppedFlag(team)->Clone(Ref<Object>(&GetObject()));
    Of(team) = {*point, object->Add<DroppedFlagController>(), {}};
    Of(team).dropped->OnPreInitialize(team);
}

void FlagManager::OnReturnToPool() {
    ScenePhotonBehavior::OnReturnToPool();
    for (Flag* flag : {&ctFlag, &trFlag}) {
        if (flag->dropped) flag->dropped->OnReturnToPool();
        flag->state = {};
    }
    isCapturing = isPickingUp = isReturning = false;
    if (soundEmitter) soundEmitter->SwitchOff();
}

void FlagManager::UnbindPlayer(const Ref<PlayerFlagController>& player) {
    if (boundPlayer == player) boundPlayer = nullptr;
}

const RoomCalls& FlagManager::Calls() const {
    static const RoomCalls calls{
        {"InitSpawnViaServer", &FlagManager::InitSpawnViaServer, RoomSender::Master, RoomCalls::Buffered},
        {"PickupFlagViaServer", &FlagManager::PickupFlagViaServer, RoomSender::OwnerOfSecond,
         RoomCalls::Buffered},
        {"CaptureTheFlagViaServer", &FlagManager::CaptureTheFlagViaServer, RoomSender::OwnerOfFirst,
         RoomCalls::Buffered},
        {"ReturnFlagViaServer", &FlagManager::ReturnFlagViaServer, RoomSender::Anybody, RoomCalls::Buffered},
        {"ThrowFlagViaServer", &FlagManager::ThrowFlagViaServer, RoomSender::Anybody, RoomCalls::Buffered},
        {"ThrowFlagImmediatelyViaServer", &FlagManager::ThrowFlagImmediatelyViaServer,
         RoomSender::OwnerOfFirst, RoomCalls::Buffered},
    };
    return calls;
}

// --- what the local player reaches ---

void FlagManager::OnFrame() {
    for (const Team team : {Team::Ct, Team::Tr}) DropWhatNobodyCarries(team);
    if (!boundPlayer) return;
    if (IsPlayerWithFlag(*boundPlayer)) {
        if (CanCaptureFlag()) CaptureTheFlag();
    } else if (CanPickupFlag()) {
        PickupFlag();
    }
    if (CanReturnFlag()) ReturnFlag();
}

bool FlagManager::CanCarry(int playerId) {
    const Ref<RoomView> player = RoomClient::Current().Objects().Find(playerId);
    return player && player->Find<PlayerFlagController>() && PlayerProperties::IsPlaying(player->Owner());
}

void FlagManager::DropWhatNobodyCarries(Team team) {
    constexpr float longestAbsence = 5;
    Flag& flag = Of(team);
    const bool isMissing = flag.state.State == TeamFlagState::StateTaken && !CanCarry(flag.state.PlayerId);
    if (flag.absence.IsDue(isMissing, longestAbsence))
        ThrowFlag(flag.state.PlayerId, team, flag.dropped->Transform().Position());
}

bool FlagManager::IsPlayerWithFlag(const PlayerFlagController& player) const {
    const TeamFlagState& flag = GetFlagState(player.GetCaptureFlagTeam());
    return flag.State == TeamFlagState::StateTaken && flag.PlayerId == player.PhotonViewId();
}

bool FlagManager::Reaches(Team flagTeam, float distance) const {
    const Vector3 flag = Of(flagTeam).dropped->Transform().Position();
    return Vector3::Distance(flag, boundPlayer->Transform().Position()) < distance;
}

bool FlagManager::CanPickupFlag() const {
    const Team team = boundPlayer->GetCaptureFlagTeam();
    return GetFlagState(team).IsPickable() && Reaches(team, parameters->PickupDistance());
}

bool FlagManager::CanCaptureFlag() const {
    const Team team = boundPlayer->GetTeam();
    return GetFlagState(team).State == TeamFlagState::StateAtBase &&
           Reaches(team, parameters->CaptureDistance());
}

bool FlagManager::CanReturnFlag() const {
    const Team team = boundPlayer->GetTeam();
    return GetFlagState(team).State == TeamFlagState::StateDropped &&
           Reaches(team, parameters->PickupDistance());
}

void FlagManager::PickupFlag() {
    if (std::exchange(isPickingUp, true)) return;
    const Team team = boundPlayer->GetCaptureFlagTeam();
    CallAll(&FlagManager::PickupFlagViaServer, team, boundPlayer->PhotonViewId(),
            Of(team).dropped->Transform().Position());
}

void FlagManager::CaptureTheFlag() {
    if (std::exchange(isCapturing, true)) return;
    CallAll(&FlagManager::CaptureTheFlagViaServer, boundPlayer->PhotonViewId(),
            boundPlayer->GetCaptureFlagTeam());
}

void FlagManager::ReturnFlag() {
    if (std::exchange(isReturning, true)) return;
    CallAll(&FlagManager::ReturnFlagViaServer, boundPlayer->GetTeam());
}

// --- what everybody applies ---

void FlagManager::InitSpawn() {
    CallAll(&FlagManager::InitSpawnViaServer);
}

void FlagManager::InitSpawnViaServer(const RoomMessageInfo& info) {
    SpawnFlag(Team::Ct, info.Time());
    SpawnFlag(Team::Tr, info.Time());
}

void FlagManager::SpawnFlag(Team team, double time) {
    Flag& flag = Of(team);
    flag.homeTime = time;
    flag.dropped->Spawn(*flag.spawnPoint);
    flag.state = {TeamFlagState::NoPlayer, TeamFlagState::StateAtBase};
}

double FlagManager::ShortestRun() const {
    // Metres a second; nobody is as fast.
    constexpr double speed = 6;
    return Vector3::Distance(ctFlag.spawnPoint->GetObject().Position(),
                             trFlag.spawnPoint->GetObject().Position()) /
           speed;
}

void FlagManager::PickupFlagViaServer(Team team, int32_t playerId, Vector3 position,
                                      const RoomMessageInfo& info) {
    const bool isFromHere = IsLocalMessage(info);
    if (isFromHere) isPickingUp = false;
    Flag& flag = Of(team);
    if (!flag.state.IsPickable()) return;
    const TeamFlagState& ownFlag = GetFlagState(TeamUtils::GetOpposite(team));
    if (PlayerPropertiesExtensions::GetSendersTeam(info) != TeamUtils::GetOpposite(team) ||
        ToOwnerId(ownFlag.PlayerId) == info.senderNumber)
        return Refuse(info, "took the flag of their own team");
    flag.dropped->Pickup();
    flag.state.SetTaken(playerId);
    // The player has died meanwhile: the flag goes down again where it lay.
    if (isFromHere && (!boundPlayer || boundPlayer->PhotonViewId() != playerId))
        CallAll(&FlagManager::ThrowFlagImmediatelyViaServer, playerId, team, position);
    if (!IsHistory(info)) FlagPickedHandler(team, info.sender);
}

void FlagManager::ThrowFlag(int playerId, Team flagTeam, Vector3 position) {
    // When the match is over, players vanish with all that they carry. Their view stays where it was, and the cloth of
    // a flag at their feet would hang before it.
    if (RoomPropertiesExtensions::GetGameState(CurrentRoom()) >= GameStateId::Winners) return;
    CallAll(&FlagManager::ThrowFlagViaServer, playerId, flagTeam, position);
}

// Whether somebody can get at a flag that falls there. All clients must judge alike, so only the level counts,
// not who stands in it. A flag on a crate slides off, or is reached by a leap.
static bool IsWithinReach(Vector3 place) {
    // One that lies there already touches the ground.
    place.y += 0.2f;
    constexpr float fallHeight = 10, highestGround = 2.4f;
    constexpr int level = Layers::MaskOf(Layers::Bullet);
    const auto ground = Physics::CastRay(place, -Vector3::Up, fallHeight, level);
    return ground && ground->point.y < highestGround && Physics::OverlapSphere(place, 0.1f, level).empty();
}

void FlagManager::ThrowFlagViaServer(int32_t playerId, Team team, Vector3 position,
                                     const RoomMessageInfo& info) {
    Flag& flag = Of(team);
    if (flag.state.State != TeamFlagState::StateTaken || playerId != flag.state.PlayerId) return;
    // A client that has just come doesn't know who lives, so that doesn't count.
    if (!IsOwnersMessage(playerId, info) && !info.isFromMaster) return;
    if (!position.IsFinite()) return Refuse(info, "dropped a flag nowhere");
    // Out of the level, on a roof or in a wall it would stay for good, and neither team could score.
    if (!IsWithinReach(position)) return SpawnFlag(team, info.Time());
    flag.dropped->Throw(position);
    flag.state = {TeamFlagState::NoPlayer, TeamFlagState::StateDropped};
}

void FlagManager::ReturnFlagViaServer(Team team, const RoomMessageInfo& info) {
    if (IsLocalMessage(info)) isReturning = false;
    if (GetFlagState(team).State != TeamFlagState::StateDropped) return;
    if (PlayerPropertiesExtensions::GetSendersTeam(info) != team)
        return Refuse(info, "returned the enemy's flag");
    SpawnFlag(team, info.Time());
    if (!IsHistory(info)) FlagReturnedHandler(team, info.sender);
}

void FlagManager::CaptureTheFlagViaServer(int32_t playerId, Team team, const RoomMessageInfo& info) {
    if (IsLocalMessage(info)) isCapturing = false;
    if (playerId != GetFlagState(team).PlayerId ||
        GetFlagState(TeamUtils::GetOpposite(team)).State != TeamFlagState::StateAtBase)
        return;
    // Players ask again as long as they stand there.
    if (info.Time() - Of(team).homeTime < ShortestRun())
        return log.Info(FormatText("The flag of {0} comes too early", team));
    SpawnFlag(team, info.Time());
    if (!IsHistory(info)) FlagCapturedHandler(team, info.sender);
}

}  // namespace game
