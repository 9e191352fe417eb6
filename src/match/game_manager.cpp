#include "match/game_manager.h"

#include <algorithm>

#include "backend/rpc/connection_error.h"
#include "backend/rpc/rpc_error.h"
#include "backend/services/player/orvex_player_service.h"
#include "core/app_version.h"
#include "core/assets/scene_names.h"
#include "core/coroutine_runner.h"
#include "core/log/analytics_events.h"
#include "core/log/start_timings.h"
#include "core/log/tagged_logger.h"
#include "core/routine_await_bridge.h"
#include "core/texts/localized_texts.h"
#include "engine/assets/assets.h"
#include "engine/assets/local_store.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/sprite.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/platform/frame_pace.h"
#include "engine/render/camera.h"
#include "engine/render/rehearsal.h"
#include "engine/sound/sound.h"
#include "hud/level_loading_view.h"
#include "hud/tutorial_view.h"
#include "match/game_controller.h"
#include "match/reconnect_dialog.h"
#include "matchdata/avatar_support.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "modes/level_definitions.h"
#include "net/delay.h"
#include "net/photon_async.h"
#include "net/photon_matchmaker.h"
#include "room/room_client.h"
#include "settings/settings_manager.h"
#include "settings/video_settings_manager.h"
#include "ui/dialogs/dialogs.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(GameManager);

namespace {

constexpr int updatesPerSecond = 15;
constexpr int disconnectTimeout = 15000;
// Seconds in which a lost room is looked for.
constexpr float reconnectTimeout = 20;
// In which a match has to begin once this client is ready for it.
constexpr float startTimeout = 60;
// No step on the way out holds the player longer than that.
constexpr float exitStepTimeout = 10;

Task<> Run(Routine step) {
    co_await std::move(step);
}

// Ends with the step, or when that takes too long.
Routine Await(Task<> step) {
    const float end = Time::UnscaledNow() + exitStepTimeout;
    co_yield Wait::Until([step, end] { return step.IsCompleted() || Time::UnscaledNow() >= end; });
}

// The next scene is there by then: without the dialog the match would be seen once more.
Routine HideInNextFrame(Ref<Dialog> dialog) {
    co_yield nullptr;
    if (dialog) dialog->Hide();
}

// Refused for good: the room doesn't know the player any more, is gone, or is full.
bool IsFinal(const JoinRoomFailedException& refusal) {
    constexpr RoomCode codes[] = {RoomCode::UnknownPlayer, RoomCode::NoSuchRoom, RoomCode::RoomFull};
    return std::ranges::find(codes, RoomCode(refusal.ReturnCode())) != std::end(codes);
}

}  // namespace

void GameManager::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_loadingView));
    visit(FIELD(_tutorialView));
    visit(FIELD(_reconnectDialog));
    visit(FIELD(_unloadAtlas));
}

// --- in ---

void GameManager::InitGame(const PlayerAttributes& playerAttr, GameExitHandler exitHandler) {
    if (!exitHandler) throw ArgumentNullException("exitHandler");
    // The arguments may be those that are kept here.
    *entry = Entry{playerAttr, std::move(exitHandler)};
    RoomClient::Current().SetQueueRunning(false);
    ConfigureNetwork();
    Scenes::Load(SceneNames::GameScene);
    StartTimings::Reached("room found");
}

void GameManager::ConfigureNetwork() {
    RoomClient& client = RoomClient::Current();
    client.SetSendRate(updatesPerSecond);
    client.SetSerialisationRate(updatesPerSecond);
    client.SetDisconnectTimeout(disconnectTimeout);
}

const Ref<GameManager>& GameManager::Instance() {
    if (!*instance) throw InvalidOperationException("Are you in game?");
    return *instance;
}

Ref<LevelDefinition> GameManager::GetLevel() {
    return LevelDefinitions::GetLevel(GameController::GetLevelName());
}

Ref<GameMode> GameManager::GetGameMode() {
    return GameModeUtils::Load(GameController::GetGameModeName());
}

void GameManager::OnCreate() {
    *instance = this;
    if (!RoomClient::Current().IsInRoom()) return ExitGame(LocalizedTexts::GameExitMessages::Disconnected());
    try {
        Start();
    } catch (const std::exception& failure) {
        Fail(failure);
    }
}

void GameManager::OnRemoved() {
    PhotonNetworkExtension::Listeners->Remove(this);
    *instance = nullptr;
}

void GameManager::Fail(const std::exception& failure) {
    LoggerOf<GameManager>().Error(failure);
    // Most fails without a room.
    ExitGame(RoomClient::Current().IsInRoom() ? failure.what()
                                              : LocalizedTexts::GameExitMessages::Disconnected());
}

void GameManager::Start() {
    level = GetLevel();
    gameMode = GetGameMode();
    PlayGameMusic();
    ApplyPlayerAttributes();
    TellFriends(RoomClient::Current().CurrentRoom());
    Screen::SetMaySleep(false);
    StartRoutine(LoadLevelRoutine());
    PhotonNetworkExtension::Listeners->Add(this);
}

void GameManager::PlayGameMusic() {
    MatchSounds sounds{gameMode->SoundBanks(), gameMode->SoundEvent(), level->LevelLoadingEvent()};
    if (!level->SoundBank().empty()) sounds.banks.push_back(level->SoundBank());
    SoundManager::Instance()->StopMenuMusic();
    // Ends the music of the last screens, for players who go on to the next match.
    SoundManager::Instance()->StopGameModeMusic();
    SoundManager::Instance()->PlayGame(sounds);
}

void GameManager::ApplyPlayerAttributes() {
    if (!entry->attributes) throw InvalidOperationException("Nobody has entered this match");
    const PlayerAttributes& attributes = *entry->attributes;
    RoomClient& client = RoomClient::Current();
    const RoomPlayer player = client.LocalPlayer();
    PlayerProperties::ClearProperties(player);
    client.SetNickname(attributes.Nickname);
    PlayerPropertiesExtensions::SetUid(player, attributes.Uid);
    PlayerPropertiesExtensions::SetBadgeId(player, attributes.BadgeId);
    PlayerPropertiesExtensions::SetBot(player, attributes.IsBot);
    PlayerPropertiesExtensions::SetFromLobby(player, attributes.FromLobby);
    if (attributes.Avatar) AvatarSupport::SetPlayerAvatar(*attributes.Avatar);
}

Task<> GameManager::TellFriends(std::shared_ptr<Room> room) {
    const Ref<OrvexPlayerService> players = OrvexPlayerService::Instance();
    if (!players || !players->Player.Get()) co_return;
    std::shared_ptr<OrvexPhotonGame> game;
    if (room)
        game = std::make_shared<OrvexPhotonGame>(RoomPropertiesExtensions::GetRegion(*room), room->Name(),
                                                 AppVersion::GetVersion());
    try {
        co_await players->SetPhotonGame(game);
    } catch (const ConnectionFailedException&) {
        // The next session tells it.
    } catch (const UnauthorizedException&) {
        // Somebody else has signed in as this player, and tells where they play.
    }
}

Routine GameManager::LoadLevelRoutine() {
    const LoadingPace pace;
    try {
        co_yield LoadLevel();
        StartRoutine(WatchStartRoutine());
        co_yield WaitForGameRoutine();
    } catch (const std::exception& failure) {
        Fail(failure);
    }
}

Routine GameManager::LoadLevel() {
    _loadingView->SetLevel(*level);
    _loadingView->SetGameMode(*gameMode);
    _loadingView->Show();
    _loadingView->SetLoadingText("Unloading...");
    UnloadPictures();
    _loadingView->SetLoadingText(LocalizedTexts::LevelLoadingView::Loading());
    co_yield nullptr;
    SettingsManager::EnsureInitialized();
    VideoSettingsManager::Instance()->ApplyScreenResolution();

    const std::shared_ptr<SceneOperation> load = Scenes::LoadAdditive(level->SceneName());
    while (!load->IsDone()) {
        _loadingView->SetProgress(load->Progress());
        co_yield nullptr;
    }
    if (load->HasFailed()) throw InvalidOperationException("There is no scene " + level->SceneName());
    // The scene comes at once. What takes time are the match and the first look at everything.
    _loadingView->SetProgress(0.2f);
    Rehearsal::ReadAhead();
    // The level's own view of itself. At once, for it is destroyed only later.
    for (const Ref<Object>& root : Scenes::Find(level->SceneName())->Roots()) {
        if (!root->Find<Camera>()) continue;
        root->SetActive(false);
        Object::Destroy(root);
    }
    controller =
        dynamic_cast<Component&>(*gameMode->Controller()).GetObject().Clone()->Find<GameController>();
    if (!controller) throw InvalidOperationException(gameMode->Name() + " can't be played yet");
    co_yield controller->Init(level);
    _loadingView->SetProgress(0.6f);
    const float soonest = Time::Now() + 0.1f;
    co_yield Rehearsal::Run();
    while (Sound::Upload()) co_yield nullptr;
    co_yield Wait::Until([soonest] { return Time::Now() >= soonest; });
    RoomClient::Current().SetQueueRunning(true);
    StartTimings::Reached("match loaded");
}

void GameManager::UnloadPictures() {
    for (const Ref<Sprite>& sprite : Assets::Loaded<Sprite>()) {
        const Ref<Texture>& texture = sprite->GetTexture();
        if (texture && std::ranges::any_of(_unloadAtlas, [&](const std::string& part) {
                return texture->Name().find(part) != std::string::npos;
            }))
            Assets::Unload(sprite);
    }
    Assets::UnloadUnused();
}

Routine GameManager::WaitForGameRoutine() {
    const RoomClient& client = RoomClient::Current();
    const std::string waiting = LocalizedTexts::LevelLoadingView::InitWaiting();
    _loadingView->SetProgress(1);
    _loadingView->SetLoadingText(waiting + " (game state)");
    if (const std::shared_ptr<Room> room = client.CurrentRoom())
        LoggerOf<GameManager>().Info(RoomValue(room->Properties()).ToText());
    const auto hasBegun = [&client] {
        const std::shared_ptr<Room> room = client.CurrentRoom();
        return !room || client.IsMaster() ||
               RoomPropertiesExtensions::GetGameState(*room) != GameStateId::None;
    };
    while (!hasBegun()) co_yield nullptr;
    _loadingView->SetLoadingText(waiting + " (network objects)");
    co_yield controller->InitNetwork();
    FinishLoading();
}

// The rest of the way depends on others.
Routine GameManager::WatchStartRoutine() {
    const float end = Time::UnscaledNow() + startTimeout;
    while (!isPlaying) {
        if (!RoomClient::Current().IsInRoom()) co_yield Wait::For(ReconnectAsync());
        if (Time::UnscaledNow() > end) {
            if (const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom())
                PhotonMatchmaker::Avoid(room->Name());
            Fail(InvalidOperationException("The match doesn't begin"));
        }
        co_yield nullptr;
    }
}

void GameManager::FinishLoading() {
    isPlaying = true;
    if (!level->LevelLoadingEvent().empty()) SoundManager::Instance()->StopLevelLoading();
    _loadingView->Hide();
    controller->StartGame();
    Scenes::SetActive(*Scenes::Find(level->SceneName()));
    ShowTutorialOnce();
    StartExpectedUsersCleanup();
}

void GameManager::StartExpectedUsersCleanup() {
    const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
    if (room && RoomPropertiesExtensions::GetGameType(*room) == GameType::Public)
        StartRoutine(ExpectedUsersCleanupRoutine());
}

void GameManager::ShowTutorialOnce() {
    const Ref<TutorialView> tutorial = std::exchange(_tutorialView, nullptr);
    if (LocalStore::GetInt("tutorial") != 0) return Object::Destroy(Ref<Object>(&tutorial->GetObject()));
    LocalStore::SetInt("tutorial", 1);
    tutorial->Show();
}

// Places that were kept for players who don't come are given to others.
Routine GameManager::ExpectedUsersCleanupRoutine() {
    const RoomClient& client = RoomClient::Current();
    for (;;) {
        if (!client.IsInRoom() || !client.IsMaster()) {
            co_yield Wait::Seconds(3);
            continue;
        }
        const size_t count = client.CurrentRoom()->ExpectedUsers().size();
        co_yield Wait::Seconds(10);
        if (count == 0) continue;
        if (client.IsInRoom() && client.IsMaster() && client.CurrentRoom()->ExpectedUsers().size() == count) {
            client.CurrentRoom()->ClearExpectedUsers();
            LoggerOf<GameManager>().Info("Expected users cleared");
        }
        co_yield Wait::Seconds(10);
    }
}

// --- out ---

void GameManager::ExitGame(const std::string& error) {
    ExitGameAsync(false, error);
}

void GameManager::GameFinished() {
    ExitGameAsync(true, {});
}

void GameManager::ExitGameWithConfirm() {
    ExitGameWithConfirmAsync();
}

Task<bool> GameManager::ExitGameWithConfirmAsync() {
    const Ref<Dialog> dialog = controller->CreateConfirmExitDialog();
    // The mouse belongs to the match otherwise.
    const Action<bool> disableControls = controller->DisableControlsHandler(this);
    disableControls(true);
    co_await dialog->ShowAndWait();
    if (IsMissing()) co_return false;
    disableControls(false);
    if (dialog.Kept()->ActionButton() != Dialogs::Ok) co_return false;
    co_await ExitGameAsync(false, {});
    co_return true;
}

// Every step is tried, whatever became of those before it. The first failure is told in the end.
Task<> GameManager::ExitGameAsync(bool isFinished, std::string error) {
    if (isLeaving) co_return;
    isLeaving = true;
    // With its results a match is over for its players, whether or not they stay for what follows.
    const IGameState* state = controller ? controller->GetCurrentState() : nullptr;
    isFinished |= state && state->GetId() >= GameStateId::Winners;
    // The match may still be loading.
    StopAllRoutines();
    std::exception_ptr firstFailure;
    const auto attempt = [&firstFailure](const auto& step) {
        try {
            step();
        } catch (...) {
            if (!firstFailure) firstFailure = std::current_exception();
        }
    };

    Ref<Dialog> dialog;
    attempt([&] { dialog = Dialogs::Wait("Exit game", LocalizedTexts::Common::PleaseWait()); });
    if (controller) {
        attempt([&] { controller->OnExitGame(); });
        controller->GetObject().SetActive(false);
    }
    for (size_t i = 0; i < exitRoutines.size(); ++i) {
        const Task<> step = Run(std::move(exitRoutines[i]));
        co_await Await(step);
        if (!firstFailure) firstFailure = step.Failure();
    }
    attempt([] { PlayerProperties::ClearProperties(RoomClient::Current().LocalPlayer()); });
    // Who only disconnects keeps their place for a while.
    if (RoomClient::Current().IsInRoom()) RoomClient::Current().LeaveRoom(false);
    co_await PhotonAsync::Disconnect();
    entry->attributes.reset();
    attempt([] { TellFriends(nullptr); });
    attempt([&] { InvokeExitHandler(isFinished, error); });
    CoroutineRunner::Instance()->StartRoutine(HideInNextFrame(dialog));
    if (firstFailure) std::rethrow_exception(firstFailure);
}

void GameManager::InvokeExitHandler(bool isFinished, const std::string& error) {
    SoundManager::Instance()->StopGameModeMusic();
    if (const GameExitHandler handler = std::exchange(entry->exitHandler, nullptr))
        handler(isFinished, error);
}

void GameManager::ReinitGame() {
    if (!entry->attributes) throw InvalidOperationException("Nobody has entered this match");
    const Entry kept = *entry;
    InitGame(*kept.attributes, kept.exitHandler);
}

// --- back ---

void GameManager::OnConnectionFailed(DisconnectCause cause) {
    lastCause = cause;
    AnalyticsEvents::ReportGameDisconnect(cause);
}

void GameManager::Reconnect() {
    ReconnectAsync();
}

Task<> GameManager::ReconnectAsync() {
    const auto isOver = [this] { return IsMissing() || isLeaving; };
    const RoomClient& client = RoomClient::Current();
    LoggerOf<GameManager>().Info("Reconnect");
    _reconnectDialog->Show(lastCause, reconnectTimeout);
    const float start = Time::UnscaledNow();
    co_await PhotonAsync::Disconnect();
    bool isRefused = false;
    while (!isOver() && !isRefused && !client.IsInRoom() && Time::UnscaledNow() - start < reconnectTimeout) {
        co_await Delay(0.5f);
        if (isOver()) break;
        const Task<> attempt = PhotonAsync::ReconnectAndRejoin(false);
        try {
            co_await attempt;
            continue;
        } catch (const JoinRoomFailedException& refusal) {
            LoggerOf<GameManager>().Info(DescribeFailure(refusal));
            isRefused = IsFinal(refusal);
        } catch (const std::exception& failure) {
            LoggerOf<GameManager>().Info(DescribeFailure(failure));
        }
        if (!isOver()) co_await PhotonAsync::Disconnect();
    }
    if (isOver()) co_return;

    _reconnectDialog->Hide();
    if (client.IsInRoom()) {
        LoggerOf<GameManager>().Info("Reconnected successfully");
        if (isPlaying) controller->OnReconnected();
        RoomClient::Current().SetQueueRunning(true);
    } else {
        LoggerOf<GameManager>().Info("Reconnection failed");
        RoomClient::Current().SetQueueRunning(true);
        ExitGame(LocalizedTexts::GameExitMessages::ReconnectFailed());
    }
}

void GameManager::ChangeMasterClientifAvailble() {
    const RoomClient& client = RoomClient::Current();
    if (!client.IsInRoom() || !client.IsMaster()) return;
    if (const RoomPlayer next = client.CurrentRoom()->NextPlayer()) client.CurrentRoom()->SetMaster(next);
}

void GameManager::OnPause(bool paused) {
    RoomClient& client = RoomClient::Current();
    if (!paused || !client.IsInRoom() || !client.IsMaster()) return;
    ChangeMasterClientifAvailble();
    client.SendNow();
}

void GameManager::OnQuit() {
    // Now, while the scene is still there: with a master's scene, the objects of the room would go for
    // everybody.
    if (RoomClient::Current().IsInRoom()) RoomClient::Current().LeaveRoom(false);
}

}  // namespace game
