#include "devtools/level_testing.h"

#include <limits>

#include "core/log/tagged_logger.h"
#include "core/rooms/photon_network_extension.h"
#include "devtools/recoil_config_tool.h"
#include "devtools/test_character_inspector.h"
#include "devtools/weapon_item.h"
#include "engine/maths/random.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/render/camera.h"
#include "engine/sound/sound.h"
#include "engine/text/identifier.h"
#include "engine/text/number_text.h"
#include "engine/widgets/input.h"
#include "hud/hud_view.h"
#include "hud/player_controls.h"
#include "hud/player_debug_view.h"
#include "hud/player_marker_presenter.h"
#include "inventory/inventory_manager.h"
#include "matchdata/game_template_pool.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/spawn_zone_registry.h"
#include "modes/level_definition.h"
#include "net/delay.h"
#include "net/photon_async.h"
#include "player/bomb/bomb_manager.h"
#include "player/camera/player_main_camera.h"
#include "player/drops/weapon_drop_manager.h"
#include "player/drops/weapon_marker_presenter.h"
#include "player/effects/effects_emitters.h"
#include "player/grenades/grenade_manager.h"
#include "player/hits/hit_manager.h"
#include "player/hits/player_hit_controller.h"
#include "player/markers/marker_controls.h"
#include "player/player_controller.h"
#include "player/player_inputs.h"
#include "player/player_manager.h"
#include "player/ragdoll/ragdoll_manager.h"
#include "player/sound/ambient_sound.h"
#include "player/sound/level_acoustics.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_manager.h"
#include "room/room_client.h"
#include "settings/fps_counter.h"
#include "settings/game_settings_manager.h"
#include "settings/video_settings_manager.h"
#include "ui/sound/sound_manager.h"
#include "weapons/weapon_parameters.h"

namespace game {

static constexpr int playerTimeToLive = 25000;
static constexpr int emptyRoomTimeToLive = 50000;
// Seconds in which a lost room is looked for.
static constexpr float reconnectTimeout = 20;

// --- into the room ---

void LevelTesting::OnCreate() {
    GameSettingsManager::Instance()->Settings()->IsFpsCounterEnabled = true;
    _cameraParent = _mainCamera->GetObject().Parent();
    MakeTools();
}

void LevelTesting::OnStart() {
    StartRoutine(Connect());
}

Routine LevelTesting::Connect() {
    const auto video = std::make_shared<VideoSettings>();
    video->PostProcessEnabled = true;
    video->ShaderDetail = video->ModelDetail = video->TextureDetail = video->EffectDetail =
        video->ScreenResolution = QualityLevel::High;
    video->AntiAliasing = AntiAliasingLevel::X8;
    video->AnisoLevelValue = AnisoLevel::X16;
    co_yield VideoSettingsManager::Instance()->Save(video);
    *instance = this;
    PhotonNetworkExtension::Listeners->Add(this);
    RoomClient& client = RoomClient::Current();
    client.SetSendRate(15);
    client.SetSerialisationRate(15);
    client.SetUserId(MakeIdentifier());
    client.ConnectUsingSettings(_version);
    if (_inspectorMode) {
        TestCharacaterInspector::Instance()->FpsCamera = _fpsCamera;
        TestCharacaterInspector::Instance()->MainCamera = _mainCamera;
    }
}

void LevelTesting::OnRemoved() {
    PhotonNetworkExtension::Listeners->Remove(this);
}

void LevelTesting::OnConnectedToMaster() {
    RoomClient::Current().JoinDefaultLobby();
}

void LevelTesting::OnJoinedLobby() {
    RoomClient::Current().JoinOrCreateRoom(_version, {.maxPlayers = uint8_t(2 * _maxTeamSize),
                                                      .playerTimeToLive = playerTimeToLive,
                                                      .emptyRoomTimeToLive = emptyRoomTimeToLive});
}

void LevelTesting::OnJoinedRoom() {
    LoggerOf<LevelTesting>().Info("OnJoinedRoom");
    // Coming back after a lost connection sets nothing up.
    PhotonNetworkExtension::Listeners->Remove(this);
    // Others' players wait until there is a place for them.
    RoomClient::Current().SetQueueRunning(false);
    StartRoutine(Init());
}

// --- what a match stands on ---

Routine LevelTesting::Init() {
    co_yield LoadLevel();
    SoundManager::Instance()->LoadGamePlay();
    LevelAcoustics::Begin();
    InventoryManager::Init();
    WeaponManager::Instance()->Init();
    WeaponManager::Instance()->SetInfinityAmmo(true);
    EffectsEmitters::Init(_mainCamera);
    RagdollManager::Instance()->Init(_ctCharacters, _trCharacters, _maxTeamSize, {});
    PlayerManager::Instance()->Init(_ctArms, _ctCharacters, 1, _trArms, _trCharacters, 1);
    HitManager::Instance()->Init(true);
    *PlayerHitController::IsTestKeyOn = true;
    co_yield MarkerControls::CreateInstance(_canvas);
    MarkerControls::Instance()->Initialize(
        {std::make_shared<PlayerMarkerPresenter>(), std::make_shared<WeaponMarkerPresenter>()}, _mainCamera);
    co_yield PlayerControls::CreateInstance(_canvas);
    PlayerControls::Instance()->HudView()->RegisterHud(_playerDebugView);

    RoomClient& client = RoomClient::Current();
    const auto templates = std::make_shared<GameTemplatePool>(PlayerManager::Instance());
    RegisterSceneTemplates(*templates);
    client.Objects().SetPool(templates);
    PlayerManager::Instance()->AddListener(this);
    client.SetQueueRunning(true);
    co_yield InstantiateSceneManagers();
    if (!_inspectorMode) SpawnPlayer();
    OnSceneReady();
}

void LevelTesting::RegisterSceneTemplates(GameTemplatePool& templates) {
    if (_weaponDropEnabled) templates.RegisterTemplate<WeaponDropManager>();
    if (_bombEnabled) templates.RegisterTemplate<BombManager>();
    if (_grenadesEnabled) templates.RegisterTemplate<GrenadeManager>();
}

Routine LevelTesting::InstantiateSceneManagers() {
    const std::vector<Ref<WeaponParameters>> weapons = WeaponAssetNames::LoadAllWeaponParameters();
    if (_weaponDropEnabled) co_yield WeaponDropManager::Instantiate(weapons);
    if (_bombEnabled) co_yield BombManager::Instantiate();
    if (_grenadesEnabled) co_yield GrenadeManager::Instantiate(weapons);
}

template <class T>
static void ReCreate() {
    if (T::IsInitialized()) T::Instance()->ReCreate();
}

Routine LevelTesting::RestartAfter(float seconds) {
    co_yield Wait::Seconds(seconds);
    if (RoomClient::Current().IsMaster()) {
        ReCreate<WeaponDropManager>();
        ReCreate<BombManager>();
        ReCreate<GrenadeManager>();
    }
    SpawnPlayer();
}

Routine LevelTesting::LoadLevel() {
    if (!_levelDefinition) co_return;
    const std::string& name = _levelDefinition->SceneName();
    if (!Scenes::IsLoaded(name)) {
        const std::shared_ptr<SceneOperation> load = Scenes::LoadAdditive(name);
        co_yield Wait::Until([load] { return load->IsDone(); });
    }
    co_yield nullptr;
    Scene& scene = *Scenes::Find(name);
    Scenes::SetActive(scene);
    // The level's own view of itself.
    for (const Ref<Object>& root : scene.Roots()) {
        if (root->Find<Camera>()) root->SetActive(false);
    }
}

void LevelTesting::OnSceneReady() {
    AmbientSound::Play();
    _reconnectBlocked = false;
    PlayerControls::Instance()->InputFilter = [this](PlayerInputs& inputs) {
        if (_fireNonStopEnabled) inputs.Fire = true;
        if (InputFilter) InputFilter(inputs);
    };
}

// --- the player ---

void LevelTesting::SpawnPlayer() {
    // The player comes back when they are gone.
    if (_player) return std::exchange(_player, nullptr)->DestroyPlayer();
    // After a lost connection they come back with it.
    if (!RoomClient::Current().IsInRoom()) return;
    const Team team = _currentTeam != Team::None ? _currentTeam
                      : Random::Range(0, 2) == 0 ? Team::Ct
                                                 : Team::Tr;
    PlayerPropertiesExtensions::SetTeam(RoomClient::Current().LocalPlayer(), team);
    InstantiatePlayer(team, spawnPoint ? *spawnPoint : SpawnZoneRegistry().GetSpawnPoint(team));
}

void LevelTesting::InstantiatePlayer(Team team, const SpawnPoint& point) {
    PlayerManager::Instance()->Instantiate(team, point.position, point.rotation, _spawnHealth, 100, true,
                                           false, std::numeric_limits<float>::max());
}

void LevelTesting::OnPlayerSpawned(const Ref<PlayerController>& spawned) {
    SetupLocalPlayer(spawned);
}

void LevelTesting::SetupLocalPlayer(const Ref<PlayerController>& spawned) {
    _player = spawned;
    PlayerControls::Instance()->SetPlayerController(_player);
    if (_viewMode == ViewMode::FPS) _player->SetFpsCamera(_fpsCamera);
    _player->SetMainCamera(_mainCamera);
    _player->WeaponryController()->SetWeapon(_primaryWeapon, WeaponSetMode::SetAndTake);
    _player->WeaponryController()->SetWeapon(_secondaryWeapon, WeaponSetMode::SetAndTake);
    if (_viewMode == ViewMode::FPS) {
        _player->SetFPSView();
    } else {
        _player->SetTPSView();
    }
    if (RecoilConfigTool::Instance()) RecoilConfigTool::Instance()->SetPlayer(_player);
    if (!BombManager::IsInitialized()) return;
    BombManager& bomb = *BombManager::Instance();
    const bool attacks = PlayerPropertiesExtensions::GetTeam(RoomClient::Current().LocalPlayer()) == Team::Tr;
    if (attacks && !bomb.IsBomberInitialized()) bomb.SetInitBomberIsMe();
    _player->WeaponryController()->SetWeapon(WeaponId::DefuseKit, WeaponSetMode::SetAndTake);
    bomb.SetBombListener(Ref<IBombListener>(this));
}

void LevelTesting::OnRemotePlayerSpawned(const Ref<PlayerController>& spawned) {
    if (_inspectorMode) TestCharacaterInspector::Instance()->SetInspectedplayer(spawned);
}

void LevelTesting::OnPlayerDestroyed(const Ref<PlayerController>&) {
    _player = nullptr;
    PlayerControls::Instance()->SetPlayerController(nullptr);
    SpawnPlayer();
}

void LevelTesting::Respawn(int health) {
    _spawnHealth = health;
    SpawnPlayer();
}

// --- frames ---

void LevelTesting::OnFrame() {
    if (!_reconnectBlocked && !RoomClient::Current().IsInRoom()) StartRoutine(Reconnect());
    if (_player && _distanceText) {
        const float distance =
            Vector3::Distance(_player->Transform().Position(), _mainCamera->GetObject().Position());
        _distanceText->SetText(ToText(distance));
    }
    if (_player && Input::WentDown(Key::L)) ToggleFreeCamera();
    if (Input::WentDown(Key::M)) ShowTools(true);
    if (Input::WentDown(Key::Escape)) ShowTools(false);
}

void LevelTesting::ToggleFreeCamera() {
    if (_player->ViewMode() != ViewMode::FPS) {
        _player->SetFPSView();
        _player->SetMainCamera(_mainCamera);
        return;
    }
    GetRequiredComponent<PlayerMainCamera>(*_mainCamera)->DetachFromPlayer();
    _player->SetTPSView();
    Object& camera = _mainCamera->GetObject();
    if (_cameraParent) {
        _cameraParent->SetPosition(camera.Position());
        _cameraParent->SetRotation(camera.Rotation());
        camera.SetParent(_cameraParent);
        camera.SetLocalPosition({});
        camera.SetLocalRotation({});
    }
}

Routine LevelTesting::Reconnect() {
    _reconnectBlocked = true;
    LoggerOf<LevelTesting>().Info("Reconnect");
    const float start = Time::UnscaledNow();
    const RoomClient& client = RoomClient::Current();
    co_yield Wait::For(PhotonAsync::Disconnect());
    do {
        co_yield Delay(0.5f);
        const Task<> attempt = PhotonAsync::ReconnectAndRejoin(false);
        co_yield Wait::For(attempt);
        if (attempt.Failure()) co_yield Wait::For(PhotonAsync::Disconnect());
    } while (!client.IsInRoom() && Time::UnscaledNow() - start < reconnectTimeout);
    if (client.IsInRoom()) {
        LoggerOf<LevelTesting>().Info("Reconnected successfully");
    } else {
        LoggerOf<LevelTesting>().Error("Reconnection failed");
    }
    RoomClient::Current().SetQueueRunning(true);
    _reconnectBlocked = false;
    // What the room has kept of their last life goes first.
    co_yield nullptr;
    if (!_player && !_inspectorMode) SpawnPlayer();
}

// --- tools ---

void LevelTesting::MakeTools() {
    MakeWeaponItems();
    _toolsWindow->SetActive(false);
    AddTool(_unlimitedHp, [this] { Respawn(1000000000); });
    AddTool(_defaultHp, [this] { Respawn(100); });
    AddTool(_fireNonStop, [this] { _fireNonStopEnabled = !_fireNonStopEnabled; });
    AddTool(_turnVolumeOnOff, [this] {
        _soundMuted = !_soundMuted;
        Sound::SetVolume("bus:/", _soundMuted ? 0 : 1);
    });
    AddTool(_reInitButton, [this] { StartRoutine(RestartAfter(0)); });
    AddTool(_debugButton, [this] { _playerDebugView->SetVisible(!_playerDebugView->IsVisible()); });
    AddTool(_clearDecalsButton, [this] { _playerDebugView->ClearDecals(); });
    if (_closeButton) _closeButton->Clicked.Add([this] { ShowTools(false); });
    if (_toolsButton) _toolsButton->Clicked.Add([this] { ShowTools(true); });
    if (!_fpsButton) return;
    _fpsButton->Clicked.Add([this] {
        Object& counter = _fpsCounter->GetObject();
        counter.SetActive(!counter.IsActiveSelf());
    });
}

void LevelTesting::MakeWeaponItems() {
    const Ref<Object> itemTemplate = &_weaponItem->GetObject();
    for (const Ref<WeaponParameters>& weapon : WeaponAssetNames::LoadAllWeaponParameters()) {
        const Ref<WeaponItem> item = itemTemplate->Clone(itemTemplate->Parent())->Find<WeaponItem>();
        item->Image->SetSprite(weapon->Sprites().Line());
        item->Text->SetText(weapon->DisplayName());
        item->ClickHandler = [this, id = weapon->Id()] {
            if (_player) _player->WeaponryController()->SetWeapon(id, WeaponSetMode::SetAndTake);
            ShowTools(false);
        };
    }
    Object::Destroy(itemTemplate);
}

void LevelTesting::ShowTools(bool value) {
    _toolsWindow->SetAsLastSibling();
    _toolsWindow->SetActive(value);
    const Ref<PlayerControls>& controls = PlayerControls::Instance();
    if (!controls) return;
    // The mouse is free meanwhile.
    value ? controls->RequestDisable(this) : controls->RequestEnable(this);
}

void LevelTesting::AddTool(const Ref<Button>& button, std::function<void()> action) {
    button->Clicked.Add([this, action = std::move(action)] {
        action();
        ShowTools(false);
    });
}

void LevelTesting::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_canvas));
    visit(FIELD(_inspectorMode));
    visit(FIELD(_mainCamera));
    visit(FIELD(_fpsCamera));
    visit(FIELD(_ctArms));
    visit(FIELD(_ctCharacters));
    visit(FIELD(_trArms));
    visit(FIELD(_trCharacters));
    visit(FIELD(_version));
    visit(FIELD(_primaryWeapon));
    visit(FIELD(_secondaryWeapon));
    visit(FIELD(_currentTeam));
    visit(FIELD(_viewMode));
    visit(FIELD(_maxTeamSize));
    visit(FIELD(_weaponDropEnabled));
    visit(FIELD(_bombEnabled));
    visit(FIELD(_grenadesEnabled));
    visit(FIELD(_levelDefinition));
    visit(FIELD(_distanceText));
    visit(FIELD(_weaponItem));
    visit(FIELD(_toolsWindow));
    visit(FIELD(_toolsButton));
    visit(FIELD(_closeButton));
    visit(FIELD(_fpsButton));
    visit(FIELD(_unlimitedHp));
    visit(FIELD(_defaultHp));
    visit(FIELD(_fireNonStop));
    visit(FIELD(_turnVolumeOnOff));
    visit(FIELD(_reInitButton));
    visit(FIELD(_fpsCounter));
    visit(FIELD(_playerDebugView));
    visit(FIELD(_debugButton));
    visit(FIELD(_clearDecalsButton));
}

REGISTER_CLASS(WeaponItem);
REGISTER_CLASS(LevelTesting);

}  // namespace game
