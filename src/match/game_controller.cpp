#include "match/game_controller.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "core/log/tagged_logger.h"
#include "core/rooms/photon_network_extension.h"
#include "core/texts/localized_texts.h"
#include "core/world/component_extensions.h"
#include "engine/base/error.h"
#include "engine/render/camera.h"
#include "engine/render/quality.h"
#include "hud/game_buttons.h"
#include "hud/game_hud.h"
#include "hud/player_controls.h"
#include "inventory/inventory_manager.h"
#include "match/game_manager.h"
#include "matchdata/avatar_support.h"
#include "matchdata/chat_manager.h"
#include "matchdata/current_room.h"
#include "matchdata/game_rpc_helper.h"
#include "matchdata/game_template_pool.h"
#include "matchdata/next_level_vote_rpc_helper.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "matchdata/voice/voice_manager.h"
#include "modes/level_definition.h"
#include "modes/level_definitions.h"
#include "net/room_property_keys.h"
#include "player/camera/kill_camera.h"
#include "player/camera/player_main_camera.h"
#include "player/effects/effects_emitters.h"
#include "player/grenades/grenade_manager.h"
#include "player/hits/hit_manager.h"
#include "player/movement/movement_modifiers.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "player/player_resources.h"
#include "player/radar/radar_manager.h"
#include "player/ragdoll/ragdoll_manager.h"
#include "player/sound/ambient_sound.h"
#include "player/sound/level_acoustics.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_manager.h"
#include "profile/profile_manager.h"
#include "room/room_client.h"
#include "ui/dialogs/dialogs.h"
#include "weapons/weapon_parameters.h"

namespace game {

GameController::GameController() = default;
GameController::~GameController() = default;

void GameController::VisitFields(FieldVisitor& visit) {
    PhotonBehavior::VisitFields(visit);
    visit(FIELD(_friendlyFireOn));
    visit(FIELD(_maxPlayers));
    visit(FIELD(_ctPoolSize));
    visit(FIELD(_trPoolSize));
    visit(FIELD(_levelUpXpMultiplier));
    visit(FIELD(_respawnTime));
    finalPhase.VisitFields(visit);
}

std::string GameController::GetLevelName() {
    return RoomPropertiesExtensions::GetLevelName(CurrentRoom());
}

std::string GameController::GetGameModeName() {
    return RoomPropertiesExtensions::GetGameModeName(CurrentRoom());
}

std::shared_ptr<PlayerScoreComparer> GameController::GetPlayerComparer() const {
    return std::make_shared<PlayerScoreComparer>();
}

// --- Init ---

Routine GameController::Init(Ref<LevelDefinition> newLevel) {
    if (!newLevel) throw ArgumentNullException("level");
    if (*instance) throw InvalidOperationException("GameController already initialized");
    *instance = this;
    level = std::move(newLevel);
    InitWeapons();
    InitCameras();
    // Until the match is there something else covers the screen.
    SetCamerasEnabled(false);
    co_yield LoadTemplates();
    InitManagers();
    co_yield nullptr;
    PostInitManagers();
    InstantiateSceneObjects();
    InitSpawnZones();
    InitZones();
    PhotonNetworkExtension::Listeners->Add(this);
    StartRoutine(PlayerPropertiesExtensions::UpdatePingRoutine());
    co_yield InitHudRoutine();
    InitViews();
    GameInitEvent.Invoke(MatchRoomInfo(GetGameModeName(), GetLevelName(), MaxPlayers()));
}

Routine GameController::LoadTemplates() {
    for (const Ref<WeaponParameters>& weapon : allWeapons) {
        WeaponAssetNames::LoadWeaponModel(weapon->Id());
        // In the hand and in the eyes of others.
        WeaponLod lod;
        for (const int layer : {0, 1})
            WeaponAssetNames::LoadWeaponLod(weapon->Id(), layer, Quality::MaximumLod(), lod);
        co_yield nullptr;
    }
    PlayerResources::LoadPlayerTemplate();
    co_yield nullptr;
    // Players vote on the next one in the end.
    LevelDefinitions::GetLevels();
    co_yield nullptr;
    for (const PlayerCharacters* characters : {&level->CtCharacters(), &level->TrCharacters()}) {
        PlayerResources::LoadCharacters(*characters);
        co_yield nullptr;
    }
}

void GameController::InitWeapons() {
    allWeapons = WeaponAssetNames::LoadWeaponParametersByIds(GetWeaponIds());
    salableWeapons = WeaponAssetNames::LoadWeaponParametersByIds(GetBuyableWeaponIds());
    for (const Ref<WeaponParameters>& weapon : allWeapons) {
        if (!weaponsById.emplace(weapon->Id(), weapon).second)
            throw DuplicateKeyException(ToText(weapon->Id()));
    }
}

std::vector<WeaponId> GameController::GetWeaponIds() const {
    return WeaponAssetNames::GetBaseWeaponIds();
}

void GameController::InitCameras() {
    const Ref<Object> fpsTemplate = ResourceLoader::Load<Object>(ResourcePaths::FpsCameraPath);
    const Ref<Object> mainTemplate = ResourceLoader::Load<Object>(ResourcePaths::MainCameraPath);
    fpsCamera = GetRequiredComponent<Camera>(*fpsTemplate->Clone());
    mainCamera = GetRequiredComponent<Camera>(*mainTemplate->Clone());
    killCamera = mainCamera->GetObject().Add<KillCamera>();
    // Others can be seen, and marked, before the player is there.
    mainCamera->GetObject().FindOrAdd<PlayerMainCamera>();
    LevelAcoustics::Begin();
}

void GameController::InitManagers() {
    InventoryManager::Init();
    ProfileManager::Init();
    WeaponManager::Instance()->Init(allWeapons, MaxTeamSize());
    EffectsEmitters::Init(mainCamera);
    InitRagdolls();
    *PlayerController::Limits = {};
    PlayerController::Limits->MaxUntouchableDuration = untouchableDuration;
    const Ref<PlayerManager>& players = PlayerManager::Instance();
    players->Init(level->CtArms(), level->CtCharacters(), _ctPoolSize, level->TrArms(), level->TrCharacters(),
                  _trPoolSize, GetPlayerControllerTypes());
    players->AddListener(this);
    AvatarSupport::Instance()->Init(MaxPlayers());
    HitManager::Instance()->Init(_friendlyFireOn);
    templatePool = std::make_shared<GameTemplatePool>(players);
    RegisterSceneManagers(*templatePool);
    RoomClient::Current().Objects().SetPool(templatePool);
    VoiceManager::Instance()->Init(*templatePool);
    InitMovementModifiers();
}

void GameController::InitRagdolls() {
    RagdollManager::Instance()->Init(level->CtCharacters(), level->TrCharacters(), MaxTeamSize(),
                                     GetRagdollSettings());
}

void GameController::InitMovementModifiers() {
    *MovementModifiers::Current = {};
}

void GameController::InstantiateSceneObjects() {
    for (const Ref<Object>& sceneObject : ResourceLoader::LoadAll<Object>(ResourcePaths::SceneObjectsFolder))
        sceneObject->Clone(&GetObject());
}

void GameController::InitSpawnZones() {
    spawnZones = CreateSpawnZoneRegistry();
}

std::unique_ptr<SpawnZoneRegistry> GameController::CreateSpawnZoneRegistry() const {
    return std::make_unique<SpawnZoneRegistry>();
}

// --- managers that all clients share ---

void GameController::RegisterSceneManagers(GameTemplatePool& pool) {
    pool.RegisterTemplate<GameRpcHelper>();
    pool.RegisterTemplate<NextLevelVoteRpcHelper>();
    if (IsWeaponDropSupport()) pool.RegisterTemplate<WeaponDropManager>();
    if (IsGrenadsSupported()) pool.RegisterTemplate<GrenadeManager>();
    pool.RegisterTemplate<RadarManager>();
    pool.RegisterTemplate<ChatManager>();
}

Routine GameController::InitNetwork() {
    return InstantiateSceneManagers();
}

Routine GameController::InstantiateSceneManagers() {
    co_yield GameRpcHelper::Instantiate();
    co_yield NextLevelVoteRpcHelper::Instantiate();
    if (IsWeaponDropSupport()) {
        co_yield WeaponDropManager::Instantiate(allWeapons);
        OnWeaponDropManagerCreated();
    }
    if (IsGrenadsSupported()) co_yield GrenadeManager::Instantiate(allWeapons);
    co_yield RadarManager::Instantiate();
    OnRadarManagerCreated();
    co_yield ChatManager::Instantiate();
    OnChatManagerCreated();
}

void GameController::OnWeaponDropManagerCreated() {
    WeaponDropManager::Instance()->DropListener = this;
}

void GameController::ReCreateSceneManagers() {
    if (IsWeaponDropSupport()) WeaponDropManager::Instance()->ReCreate();
    if (IsGrenadsSupported()) GrenadeManager::Instance()->ReCreate();
    RadarManager::Instance()->ReCreate();
}

// --- the states ---

void GameController::SetCamerasEnabled(bool value) {
    mainCamera->SetEnabled(value);
    fpsCamera->SetEnabled(value);
}

void GameController::StartGame() {
    SetCamerasEnabled(true);
    PlaceAtStartPoint();
    InitHitListener();
    InitSpectator();
    CreateStateMachine();
    StartStateMachine();
    AmbientSound::Play();
}

void GameController::InitHitListener() {
    HitManager::Instance()->AddListener(this);
}

void GameController::CreateStateMachine() {
    stateMachine = std::make_unique<GameStateMachine>(CreateStateRouter(), Ref<IGameListener>(this));
    CreateStates(*stateMachine);
    stateMachine->Setup(*this);
}

void GameController::StartStateMachine() {
    if (stateRoutine) {
        LoggerOf<GameController>().Error("StateMachine already started");
        return;
    }
    LoggerOf<GameController>().Info("StartStateMachine");
    stateRoutine = StartRoutine(stateMachine->Run());
}

void GameController::StopStateMachine() {
    if (!stateRoutine) {
        LoggerOf<GameController>().Error("StateMachine is not started");
        return;
    }
    LoggerOf<GameController>().Info("StopStateMachine");
    StopRoutine(stateRoutine);
    stateRoutine = nullptr;
}

uint8_t GameController::GetCurrentStateId() const {
    if (const IGameState* state = GetCurrentState()) return state->GetId();
    throw InvalidOperationException("The match has not begun");
}

void GameController::OnFrame() {
    if (!stateRoutine) return;
    if (!RoomClient::Current().IsInRoom()) {
        StopStateMachine();
        GameManager::Instance()->Reconnect();
    } else if (level->Name() != GetLevelName()) {
        GameManager::Instance()->ReloadLevel();
    } else {
        EndFall();
        OnUpdate();
    }
}

// A master who lies can name any level, or take the name away.
void GameController::KeepLevel() {
    RoomTable& properties = CurrentRoom().LocalProperties();
    const RoomValue* const name = properties.Find(RoomPropertyKeys::Level);
    const auto isKnown = [&](const std::string& text) {
        return text == level->Name() || !LevelDefinitions::GetLevels(std::vector{text}).empty();
    };
    if (!name || !name->Is<std::string>() || !isKnown(name->As<std::string>()))
        properties.Set(RoomPropertyKeys::Level, level->Name());
}

void GameController::OnRoomPropertiesChanged(const RoomTable& changes) {
    KeepLevel();
    for (const Team team : {Team::Ct, Team::Tr}) {
        if (!changes.Has(RoomPropertiesExtensions::GetScoreKey(team))) continue;
        teamScores.OnChanged(CurrentRoom(), team);
        OnTeamScoreChanged(team);
    }
    if (!changes.Has(RoomPropertyKeys::GameState) || RoomClient::Current().IsMaster()) return;
    LoggerOf<GameController>().Info("State was changed, update state machine");
    if (stateRoutine) stateMachine->Update();
}

void GameController::PutMatchRight() {
    // Seconds by which the last master's clock may have been ahead.
    constexpr double tolerance = 3;
    Room& room = CurrentRoom();
    // Without it no state ends, and none that begins later than now.
    if (!RoomPropertiesExtensions::HasTime(room) || !(GameRpcHelper::GetTimePassed() > -tolerance)) {
        RoomTable properties;
        RoomPropertiesExtensions::SetTime(properties, RoomClient::Current().Time());
        room.SetProperties(properties);
    }
    // The others' copies may be right where the hub's isn't: see KeepLevel.
    room.SetProperties({{RoomPropertyKeys::Level, GetLevelName()}});
    teamScores.PutRight(room);
    if (templatePool) templatePool->MakeMissingAgain();
}

void GameController::OnMasterSwitched(const RoomPlayer& master) {
    LoggerOf<GameController>().Info("OnMasterSwitched to " + master.Nickname());
    if (master.IsLocal()) PutMatchRight();
}

void GameController::OnPlayerActivityChanged(const RoomPlayer& player) {
    LoggerOf<GameController>().Info("OnPlayerActivityChanged to " +
                                    std::string(player.IsInactive() ? "inactive" : "active"));
    if (!player.IsInactive()) TellHealth();
}

// --- the end ---

void GameController::OnGameFinishedState() {
    OnGameFinished();
    GameManager::Instance()->GameFinished();
}

void GameController::OnGameFinished() {
    GameFinishedEvent.Invoke({});
}

void GameController::OnExitGame() {
    // Who leaves while the next match is looked for has left this one already.
    if (!std::exchange(hasExited, true)) GameExitEvent.Invoke({});
    // They would show a player who isn't there any more.
    const auto hide = [](const auto& hud) {
        if (hud) hud->GetObject().SetActive(false);
    };
    hide(gameHud);
    hide(gameButtons);
    hide(playerControls);
}

Ref<Dialog> GameController::CreateConfirmExitDialog() {
    return Dialogs::Confirm(LocalizedTexts::Common::Confirmation(),
                            LocalizedTexts::Dialogs::ExitGameConfirmation());
}

void GameController::OnRemoved() {
    PhotonNetworkExtension::Listeners->Remove(this);
    if (templatePool) templatePool->ClearTemplateCache();
}

}  // namespace game
