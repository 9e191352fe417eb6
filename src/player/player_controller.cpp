#include "player/player_controller.h"

#include <algorithm>
#include <cmath>

#include "core/log/tagged_logger.h"
#include "core/world/skinned_mesh_lod_group.h"
#include "engine/objects/loop.h"
#include "engine/physics/capsule_collider.h"
#include "engine/render/camera.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties.h"
#include "matchdata/room_properties_extensions.h"
#include "player/aim/aim_controller.h"
#include "player/animation/mecanim_controller.h"
#include "player/bomb/bomb_weaponry_controller.h"
#include "player/camera/arms_animation_controller.h"
#include "player/camera/player_fps_camera.h"
#include "player/camera/player_main_camera.h"
#include "player/drops/weapon_pickup_controller.h"
#include "player/hits/hit_manager.h"
#include "player/hits/player_hit_controller.h"
#include "player/markers/marker_controls.h"
#include "player/markers/player_marker_trigger.h"
#include "player/movement/movement_controller.h"
#include "player/occlusion/player_occlusion_controller.h"
#include "player/player_inputs.h"
#include "player/player_manager.h"
#include "player/player_trash.h"
#include "player/ragdoll/ragdoll_manager.h"
#include "player/ragdoll/ragdoll_spawn_info.h"
#include "player/replication/network_controller.h"
#include "player/replication/player_snapshot.h"
#include "player/weaponry_controller.h"

namespace game {

// Seconds. A frame of 60 a second is one step, also when it comes a little late.
static constexpr float longestStep = 0.021f;

// Whether the dead stay dead.
static bool IsRound(uint8_t gameState) {
    return gameState == GameStateId::RoundRunning || gameState == GameStateId::BombPlanted;
}

PlayerController::PlayerController() : snapshot(std::make_unique<PlayerSnapshot>()) {}
PlayerController::~PlayerController() = default;

template <class... Params, class... Args>
void PlayerController::Tell(void (Player::Controller::*hook)(Params...), const Args&... args) {
    for (const Ref<Player::Controller>& controller : controllers) ((*controller).*hook)(args...);
}

// --- life ---

void PlayerController::PreInitialize(const Ref<game::BipedMap>& characterBiped,
                                     const Ref<game::BipedMap>& armsBiped) {
    if (!characterBiped) throw ArgumentNullException("characterBiped");
    if (!armsBiped) throw ArgumentNullException("armsBiped");
    GetObject().FindOrAdd<WeaponPickupController>();
    GetObject().FindOrAdd<BombWeaponryController>();
    controllers = GetObject().FindAll<Player::Controller>();
    GetRequiredComponent<RoomView>(*this);
    Tell(&Player::Controller::OnPreInitialize);

    movementController = GetRequiredComponent<game::MovementController>(*this);
    weaponryController = GetRequiredComponent<game::WeaponryController>(*this);
    aimController = GetRequiredComponent<game::AimController>(*this);
    mecanimController = GetRequiredComponent<game::MecanimController>(*this);
    playerOcclusionController = GetRequiredComponent<game::PlayerOcclusionController>(*this);
    armsAnimController = GetRequiredComponent<ArmsAnimationController>(*this);
    hitController = GetRequiredComponent<PlayerHitController>(*this);
    hitController->OnHit.Add(this, &PlayerController::OnHit);
    networkController = GetRequiredComponent<game::NetworkController>(*this);
    markerTrigger = GetObject().FindOrAdd<PlayerMarkerTrigger>();
    markerTrigger->OnPreInitialize();

    _characterBiped = characterBiped;
    _characterBiped->GetObject().SetParent(Ref<Object>(&GetObject()));
    characterMeshLodGroup = GetRequiredComponent<SkinnedMeshLodGroup>(*_characterBiped);
    Tell(&Player::Controller::PrepareCharacterBipedMap, _characterBiped);
    _armsBiped = armsBiped;
    _armsBiped->GetObject().SetParent(Ref<Object>(&GetObject()));
    Tell(&Player::Controller::PrepareArmsBipedMap, _armsBiped);
    for (const Ref<game::BipedMap>& rig : {_characterBiped, _armsBiped}) {
        PlayerTrash::Instance()->Register(rig);
        PlayerTrash::Instance()->Drop(rig);
    }
}

void PlayerController::Initialize(Team value) {
    team = value;
    isCharacterVisible = false;
    hasLived = isPresent = isBuried = false;
    isReconnectedInstance = false;
    SetTPSView();
    Tell(&Player::Controller::OnInitialize, team);
    SetCharacterVisible(false);
}

void PlayerController::OnObjectInstantiated(const RoomMessageInfo& info) {
    playerId = info.view->OwnerNumber();
    viewId = info.view->Id();
    player = info.view->Owner();
    if (IsMine()) PlayerManager::Instance()->OnPhotonInstantiate(this);
}

void PlayerController::PostInitialize() {
    SetCharacterVisible(true);
    Tell(&Player::Controller::OnPostInitialize);
    if (IsMine()) {
        PlayerManager::Instance()->OnLocalInstantiateEvent(this);
        return;
    }
    PlayerManager::Instance()->OnRemoteInstantiateEvent(this);
    ShowMarker();
}

void PlayerController::ShowMarker() {
    if (MarkerControls::IsInitialized() && viewMode == game::ViewMode::TPS)
        MarkerControls::Instance()->RegisterObjectTrigger(markerTrigger);
}

void PlayerController::OnReturnToPool() {
    // Whoever gives up their body in a round is out of it: nobody could kill them any more.
    const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
    if (!IsMine() && isPresent && player && room && IsRound(RoomPropertiesExtensions::GetGameState(*room)))
        PlayerProperties::SetHealth(player, 0);
    if (IsMine()) {
        PlayerManager::Instance()->OnLocalDestroyEvent(this);
    } else {
        PlayerManager::Instance()->OnRemoteDestroyEvent(this, playerId);
    }
    DetachFromView();
    markerTrigger->OnReturnToPool();
    Tell(&Player::Controller::OnReturnToPool);
    viewMode = game::ViewMode::None;
    if (bipedMap) PlayerTrash::Instance()->Drop(bipedMap);
    bipedMap = nullptr;
    player = nullptr;
    playerId = -1;
    viewId = -1;
}

// --- what they look like ---

void PlayerController::SetFPSView() {
    if (viewMode != game::ViewMode::FPS) SetView(_armsBiped, game::ViewMode::FPS);
}

void PlayerController::SetTPSView() {
    if (viewMode != game::ViewMode::TPS) SetView(_characterBiped, game::ViewMode::TPS);
}

void PlayerController::SetView(const Ref<game::BipedMap>& map, game::ViewMode mode) {
    PlayerTrash::Instance()->Return(map);
    map->GetObject().SetLocalPosition({});
    map->GetObject().SetLocalRotation({});
    if (bipedMap && bipedMap != map) PlayerTrash::Instance()->Drop(bipedMap);
    bipedMap = map;
    meshLodGroup = GetRequiredComponent<SkinnedMeshLodGroup>(*map);
    Tell(&Player::Controller::OnBipedMapSet, map);
    SetCharacterVisible(isCharacterVisible);
    viewMode = mode;
    Tell(&Player::Controller::OnViewModeSet, mode);
}

void PlayerController::SetCharacterVisible(bool visible) {
    isCharacterVisible = visible;
    weaponryController->SetWeaponsVisible(visible);
    meshLodGroup->SetMeshRenderesEnabled(visible);
    hitController->Trigger()->SetEnabled(visible);
    // Nobody is stopped by who isn't there.
    movementController->CharacterMover()->SetEnabled(visible);
}

void PlayerController::OnOcclusionBecameVisible() {
    PlayerTrash::Instance()->Return(bipedMap);
    meshLodGroup->SetMeshRenderesEnabled(isCharacterVisible);
    weaponryController->SetWeaponsVisible(isCharacterVisible);
}

void PlayerController::OnOcclusionBecameInvisible() {
    PlayerTrash::Instance()->Drop(bipedMap);
    weaponryController->SetWeaponsVisible(false);
}

void PlayerController::SetMainCamera(const Ref<Camera>& camera) {
    if (!camera) throw ArgumentNullException("mainCamera");
    camera->GetObject().FindOrAdd<PlayerMainCamera>()->AttachToPlayer(this, _mainCameraHolder);
    mainCamera = camera;
}

void PlayerController::SetFpsCamera(const Ref<Camera>& camera) {
    if (!camera) throw ArgumentNullException("fpsCamera");
    camera->GetObject().FindOrAdd<PlayerFPSCamera>()->AttachToPlayer(this, _fpsCameraHolder);
    fpsCamera = camera;
}

void PlayerController::DetachFromView() {
    if (mainCamera) PlayerMainCamera::Instance()->DetachFromPlayer();
    if (fpsCamera) PlayerFPSCamera::Instance()->DetachFromPlayer();
    if (MarkerControls::IsInitialized()) MarkerControls::Instance()->RemoveTrigger(markerTrigger);
}

// --- frames ---

void PlayerController::OnFrame() {
    Tell(&Player::Controller::OnUpdate);
    BuryWhoStays();
}

void PlayerController::OnLateFrame() {
    Tell(&Player::Controller::OnLateUpdate);
}

void PlayerController::SetInputs(const PlayerInputs& inputs, float deltaTime) {
    // Whoever has few frames jumps as high and fires as fast as the others.
    const int steps = std::clamp(int(std::ceil(deltaTime / longestStep)), 1, 20);
    PlayerInputs now = inputs;
    for (int i = 0; i < steps; ++i) {
        Step(now, deltaTime / float(steps));
        // Pressed once.
        now.AimDelta = {};
        now.Slot = -1;
        now.Aim = now.Reload = now.Inspect = now.Drop = false;
    }
}

void PlayerController::Step(const PlayerInputs& inputs, float deltaTime) {
    localTime += deltaTime;
    aimController->ExecuteCommands({AimInputMode::DeltaAngle, {}, inputs.AimDelta}, deltaTime, localTime);
    movementController->ExecuteCommands({inputs.Horizontal, inputs.Vertical, inputs.Crouch, inputs.Jump},
                                        deltaTime, localTime);
    mecanimController->ExecuteCommands({}, deltaTime, localTime);
    weaponryController->ExecuteCommands({.Flags = {.Fire = inputs.Fire,
                                                   .Aim = inputs.Aim,
                                                   .Reload = inputs.Reload,
                                                   .Action = inputs.Action,
                                                   .Inspect = inputs.Inspect},
                                         .Slot = inputs.Slot,
                                         .Drop = inputs.Drop,
                                         .PickUp = inputs.Pickup},
                                        deltaTime, localTime);
    hitController->SetLocalTime(localTime);
}

const PlayerSnapshot& PlayerController::GetSnapshot() {
    snapshot->time = localTime;
    *snapshot->mecanim = mecanimController->GetSnapshot();
    *snapshot->movement = movementController->GetSnapshot();
    *snapshot->aim = aimController->GetSnapshot();
    *snapshot->weaponry = weaponryController->GetSnapshot();
    return *snapshot;
}

void PlayerController::SetSnapshot(const PlayerSnapshot& value) {
    mecanimController->SetSnapshot(*value.mecanim);
    aimController->SetSnapshot(*value.aim);
    movementController->SetSnapshot(*value.movement);
    weaponryController->SetSnapshot(*value.weaponry);
}

// --- spawning and dying ---

const RoomCalls& PlayerController::Calls() const {
    static const RoomCalls calls{
        {"InstantiateViaServer", &PlayerController::InstantiateViaServer, RoomSender::Owner,
         RoomCalls::Buffered},
        {"DieViaServer", &PlayerController::DieViaServer, RoomSender::Owner},
        {"CancelUntouchableViaServer", &PlayerController::CancelUntouchableViaServer, RoomSender::Owner,
         RoomCalls::Buffered},
        {"BuryViaServer", &PlayerController::BuryViaServer, RoomSender::Master, RoomCalls::Buffered}};
    return calls;
}

void PlayerController::Instantiate(int health, int armor, bool helmet, bool untouchable,
                                   float untouchableDuration) {
    if (!IsMine()) return LoggerOf<PlayerController>().Error("Can't Instantiate remote player");
    if (GetHealth() >= 1)
        return LoggerOf<PlayerController>().Error("Can't instantiate player, already instantiated!");
    CallAll(&PlayerController::InstantiateViaServer, health, armor, helmet, untouchable, untouchableDuration);
}

void PlayerController::InstantiateViaServer(int32_t health, int32_t armor, bool helmet, bool untouchable,
                                            float untouchableDuration, const RoomMessageInfo& info) {
    if (std::exchange(hasLived, true)) return Refuse(info, "tried to live twice");
    // In a match of rounds the dead come back with the next one.
    isPresent = !IsRound(info.gameState) && PlayerManager::Instance()->BeginLife(this, info);
    if (!isPresent) {
        // It was on its way when the round began.
        LoggerOf<PlayerController>().Info(player.Nickname() + " may not live now");
        if (IsMine()) DestroyPlayer();
        return;
    }
    PlayerProperties::SetHealth(player, std::clamp(health, 0, GetMaxHealth()));
    PlayerProperties::SetArmor(player, armor);
    PlayerProperties::SetHelmet(player, helmet);
    PlayerProperties::SetUntouchable(player, untouchable);
    const float longest = Limits->MaxUntouchableDuration;
    PlayerProperties::SetUntouchableDuration(player,
                                             untouchableDuration < longest ? untouchableDuration : longest);
    PlayerProperties::SetSpawnTime(player, info.Time());
    if (info.isReplay) HitController()->SetKnownByReplay();
    if (IsMine()) PostInitialize();
}

void PlayerController::Leave() {
    isPresent = false;
    SetCharacterVisible(false);
}

void PlayerController::ComeBack() {
    // Their first state is still to come, and shows them.
    if (PlayerManager::Instance()->GetController(playerId) != this) return;
    SetCharacterVisible(true);
    ShowMarker();
}

void PlayerController::BuryWhoStays() {
    constexpr float longestFarewell = 3;
    const bool isOver = hasLived && !IsMine() && (!isPresent || IsDeath());
    if (isBuried || !farewell.IsDue(isOver, longestFarewell)) return;
    isBuried = true;
    CallAll(&PlayerController::BuryViaServer);
}

void PlayerController::BuryViaServer(const RoomMessageInfo& info) {
    if (!isPresent) return;
    // The master knew of something else.
    if (!info.isReplay && !IsDeath() && !HitController()->IsInDoubt(info))
        return LoggerOf<PlayerController>().Info(player.Nickname() + " is not dead");
    PlayerProperties::SetHealth(player, 0);
    Leave();
}

void PlayerController::Die() {
    CallAll(&PlayerController::DieViaServer);
}

void PlayerController::DieViaServer() {
    // Killing takes the object back, and the player with it.
    const RoomPlayer victim = player;
    if (IsMine()) KillPlayer();
    HitManager::Instance()->Suicide(victim);
}

void PlayerController::KillPlayer() {
    if (!isReconnectedInstance) weaponryController->DropAllWeapons();
    DestroyPlayer();
}

void PlayerController::DestroyPlayer() {
    if (!IsMine()) return LoggerOf<PlayerController>().Error("Can't destroy remote player");
    RoomClient::Current().Objects().Destroy(&GetObject());
}

void PlayerController::DestroyReconnectedInstance() {
    isReconnectedInstance = true;
    Die();
}

void PlayerController::OnWasKilled(const HitEventArgs& hit) {
    if (!playerOcclusionController->IsVisible()) playerOcclusionController->SetVisible(true);
    DetachFromView();
    LeaveRagdoll(hit);
    SetCharacterVisible(false);
    if (IsMine()) KillPlayer();
}

void PlayerController::LeaveRagdoll(const HitEventArgs& hit) {
    // Not every test match has them.
    if (!RagdollManager::IsInitialized()) return;
    // In first person there are only arms to fall.
    SetTPSView();
    RagdollManager::Instance()->Simulate(
        {playerId, GetObject().Name(), _characterBiped, movementController->Velocity()}, hit.HitsMessage,
        hit.Shooter);
}

void PlayerController::CancelUntouchable() {
    if (!IsMine()) return LoggerOf<PlayerController>().Error("Can't cancel untouchable remote player");
    CallAll(&PlayerController::CancelUntouchableViaServer);
}

void PlayerController::CancelUntouchableViaServer() {
    PlayerProperties::SetUntouchable(player, false);
}

void PlayerController::OnHit(const HitsMessage& hits) {
    if (mainCamera && !WeaponIdExtensions::IsGrenade(hits.weaponId))
        PlayerMainCamera::Instance()->PlayHitShake(hits);
}

// --- what is known of them ---

int PlayerController::PacketId() const {
    return networkController->PacketId();
}

int PlayerController::GetHealth() const {
    return PlayerProperties::GetHealth(player);
}

int PlayerController::GetMaxHealth() const {
    return Limits->Of(team);
}

int PlayerController::GetArmor() const {
    return PlayerProperties::GetArmor(player);
}

bool PlayerController::HasHelmet() const {
    return PlayerProperties::HasHelmet(player);
}

bool PlayerController::IsDeath() const {
    return PlayerProperties::IsDead(player);
}

Player::Controller& PlayerController::GetController(const std::type_info& type) const {
    // A later one of the same class counts.
    const auto found = std::find_if(controllers.rbegin(), controllers.rend(), [&](const auto& controller) {
        return *controller->Class().type == type;
    });
    if (found == controllers.rend())
        throw KeyNotFoundException(ShortTypeName(type) + " is no part of this player");
    return **found;
}

void PlayerController::VisitFields(FieldVisitor& visit) {
    PhotonBehavior::VisitFields(visit);
    visit(FIELD(_mainCameraHolder));
    visit(FIELD(_fpsCameraHolder));
    visit(FIELD(_characterBiped));
    visit(FIELD(_armsBiped));
}

REGISTER_CLASS(PlayerController);

}  // namespace game
