// What the match shows over the picture: making it, and keeping it up to date.
#include <utility>

#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"
#include "engine/objects/loop.h"
#include "engine/render/camera.h"
#include "engine/text/format_text.h"
#include "engine/widgets/canvas.h"
#include "hud/alert_view.h"
#include "hud/boards/personal_game_stats_view.h"
#include "hud/boards/statistics_button.h"
#include "hud/boards/statistics_view.h"
#include "hud/boards/team_game_stats_view.h"
#include "hud/chat/chat_button.h"
#include "hud/chat/game_chat_hud.h"
#include "hud/game_buttons.h"
#include "hud/game_hud.h"
#include "hud/game_logs_view.h"
#include "hud/hud_view.h"
#include "hud/kill_log_view.h"
#include "hud/level_up_indicator.h"
#include "hud/match_state_view.h"
#include "hud/pause/pause_button.h"
#include "hud/pause/pause_hud.h"
#include "hud/player_controls.h"
#include "hud/player_marker_presenter.h"
#include "hud/radar/radar_button.h"
#include "hud/radar/radar_view.h"
#include "hud/spectator/spectator_hud.h"
#include "hud/weapons/weapon_buy_button.h"
#include "hud/who_kill_view.h"
#include "match/end/final_hud.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "match/spectator_controller.h"
#include "match/team_select_hud.h"
#include "match/weapon_buy_hud.h"
#include "matchdata/chat_manager.h"
#include "matchdata/current_room.h"
#include "matchdata/messages_screen.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "modes/level_definition.h"
#include "player/camera/kill_camera.h"
#include "player/drops/weapon_marker_presenter.h"
#include "player/hits/player_hit_controller.h"
#include "player/markers/marker_controls.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "player/ragdoll/ragdoll_controller.h"
#include "player/ragdoll/ragdoll_manager.h"
#include "room/room_client.h"
#include "ui/canvas_utils.h"
#include "ui/tabs/tab_controller.h"
#include "weapons/weapon_parameters.h"

namespace game {

// --- the way into the match ---

Routine GameController::InitHudRoutine() {
    hudCanvas = CanvasUtils::GetMainCanvas();
    const Ref<Object> canvas(&hudCanvas->GetObject());
    // The last of these three lies lowest.
    co_yield game::GameHud::CreateInstance(canvas, GetGameHudName());
    gameHud = game::GameHud::Instance();
    co_yield game::GameButtons::CreateInstance(canvas);
    gameButtons = game::GameButtons::Instance();
    gameHud->GetObject().SetAsFirstSibling();
    gameButtons->GetObject().SetAsFirstSibling();
    co_yield game::PlayerControls::CreateInstance(canvas);
    playerControls = game::PlayerControls::Instance();
    BindPlayerInputs();
    playerControls->GetObject().SetAsFirstSibling();
    playerControls->SetPlayerController(nullptr);
    co_yield gameHud->Init();
    co_yield gameButtons->Init();
    co_yield MarkerControls::CreateInstance(canvas);
    InitMarkers();

    // Screens, each above the one before.
    co_yield WeaponBuyHud::CreateInstance(canvas, "WeaponBuyHud");
    weaponBuyHud = WeaponBuyHud::Instance();
    co_yield TeamSelectHud::CreateInstance(canvas, "TeamSelectHud");
    teamSelectHud = TeamSelectHud::Instance();
    co_yield PauseHud::CreateInstance(canvas, GetPauseHudName());
    pauseHud = PauseHud::Instance();
    co_yield pauseHud->InitYield();
    co_yield GameChatHud::CreateInstance(canvas, GetGameChatHudName());
    gameChatHud = GameChatHud::Instance();
    co_yield game::FinalHud::CreateInstance(canvas, "FinalHud");
    finalHud = game::FinalHud::Instance();
    co_yield SpectatorHud::CreateInstance(canvas, "SpectatorHud");
    spectatorHud = SpectatorHud::Instance();
}

void GameController::BindPlayerInputs() {
    playerControls->InputFilter = [this](PlayerInputs& inputs) { OnPlayerInputs(inputs); };
    if (PlayerPropertiesExtensions::IsBot(Player()))
        playerControls->SetSourceType(InputSourceType::InputSimulator);
}

void GameController::InitMarkers() {
    MarkerControls::Instance()->Initialize(
        {std::make_shared<PlayerMarkerPresenter>(), std::make_shared<WeaponMarkerPresenter>()}, mainCamera);
}

void GameController::InitViews() {
    teamGameStatsView = gameHud->GetView<TeamGameStatsView>();
    personalGameStatsView = gameHud->GetView<PersonalGameStatsView>();
    alertView = gameHud->GetView<AlertView>();
    statisticsButton = gameButtons->GetView<StatisticsButton>();
    statisticsView = gameHud->GetView<StatisticsView>();
    weaponBuyButton = gameButtons->GetView<WeaponBuyButton>();
    killLogView = gameHud->GetView<KillLogView>();
    pauseButton = gameHud->GetView<PauseButton>();
    screenshotView = gameHud->GetView<ScreenshotView>();
    // It covers the whole screen, also beside the safe area, and of what is there only the markers.
    screenshotView->GetObject().SetParent(Ref<Object>(&hudCanvas->GetObject()));
    screenshotView->GetObject().SetAsFirstSibling();
    MarkerControls::Instance()->GetObject().SetAsFirstSibling();
    whoKillView = gameHud->GetView<WhoKillView>();
    radarView = gameHud->GetView<RadarView>();
    radarButton = gameButtons->GetView<RadarButton>();
    chatButton = gameButtons->GetView<ChatButton>();
    matchStateView = gameHud->GetView<game::MatchStateView>();
    gameLogsView = gameHud->GetView<GameLogsView>();
    levelUpIndicator = gameHud->GetView<LevelUpIndicator>();

    InitWeaponBuy();
    InitStatistics();
    InitTeamSelect();
    InitPauseHud();
    InitPersonalStats();
    InitRadar();
    InitGameLogs();
    InitChat();
    InitHudComponents();
    finalHud->Init();
}

void GameController::RefreshTeamScores() {
    const int ct = RoomPropertiesExtensions::GetTeamScore(CurrentRoom(), Team::Ct);
    const int tr = RoomPropertiesExtensions::GetTeamScore(CurrentRoom(), Team::Tr);
    teamGameStatsView->SetCtScore(ct);
    teamGameStatsView->SetTrScore(tr);
    statisticsView->SetCtScore(ct);
    statisticsView->SetTrScore(tr);
}

void GameController::CloseScreens() {
    pauseHud->Close();
    gameChatHud->Close();
    teamSelectHud->Close();
    spectatorHud->Close();
    HideWeaponBuyHud();
    if (auto* messages = dynamic_cast<TabControllerBase*>(IMessagesScreen::Current->OrNull()))
        messages->Close();
    // Last: what closes shows it again.
    pauseButton->Hide();
    // With the keys that do the same.
    gameButtons->Hide();
}

Action<bool> GameController::DisableControlsHandler(const void* screen) const {
    return [controls = playerControls, screen](bool isOpen) {
        if (isOpen) {
            controls->RequestDisable(screen);
        } else {
            controls->RequestEnable(screen);
        }
    };
}

void GameController::InitWeaponBuy() {
    if (!IsWeaponBuySupport()) return;
    weaponBuyHud->Init(this, false);
    weaponBuyButton->Clicked = {this, &GameController::ShowWeaponBuyHud};
    weaponBuyHud->OpenStateChangedEvent.Add(DisableControlsHandler(weaponBuyHud.Get()));
}

void GameController::InitStatistics() {
    statisticsView->Init(GameModeUtils::GetLocalizedName(GetGameModeName()), level->DisplayName());
    statisticsView->PlayerComparer = GetPlayerComparer();
    statisticsButton->Show();
    statisticsButton->Down = {this, &GameController::OnStatisticsButtonDown};
    statisticsButton->Up = {this, &GameController::OnStatisticsButtonUp};
}

void GameController::OnStatisticsButtonDown() {
    statisticsView->Show();
    pauseButton->DisableRequests.push_back(this);
}

void GameController::OnStatisticsButtonUp() {
    statisticsView->Hide();
    std::erase(pauseButton->DisableRequests, this);
}

void GameController::InitTeamSelect() {
    teamSelectHud->Init();
    teamSelectHud->OpenStateChangedEvent.Add(DisableControlsHandler(teamSelectHud.Get()));
}

void GameController::InitPauseHud() {
    pauseHud->Init();
    pauseButton->Show();
    pauseButton->OnClick = {pauseHud.Get(), &PauseHud::Open};
    pauseHud->OpenStateChangedEvent.Add(DisableControlsHandler(pauseHud.Get()));
    pauseHud->OpenStateChangedEvent.Add([this](bool isOpen) { pauseButton->SetVisible(!isOpen); });
    pauseHud->TeamChangeHandler = [this] {
        pauseHud->Close();
        teamSelectHud->Open();
    };
    pauseHud->SetTeamChangeEnabled(IsTeamSelectSupported());
    pauseHud->ExitGameHandler = [] { GameManager::Instance()->ExitGameWithConfirm(); };
}

void GameController::InitPersonalStats() {
    personalGameStatsView->PlayerComparer = GetPlayerComparer();
}

void GameController::InitRadar() {
    radarView->Init(level->Schema(), MaxPlayers());
    radarButton->Show();
    radarButton->Down = {this, &GameController::OnRadarButtonDown};
    radarButton->Up = {this, &GameController::OnRadarButtonUp};
    // Where there is no radar, its button would be an empty disc. A finger on it can't be lifted from it any more.
    radarView->VisibleChanged.Add([this](bool isVisible) {
        radarButton->SetVisible(isVisible);
        if (!isVisible) OnRadarButtonUp();
    });
}

void GameController::OnRadarButtonDown() {
    radarView->SetFullVersion(true);
    // The button is the disc below the small map, and would be seen beside the whole one.
    radarButton->GetObject().FindOrAdd<CanvasGroup>()->SetAlpha(0);
}

void GameController::OnRadarButtonUp() {
    radarView->SetFullVersion(false);
    radarButton->GetObject().FindOrAdd<CanvasGroup>()->SetAlpha(1);
}

void GameController::InitGameLogs() {
    gameLogsView->Show();
}

void GameController::InitChat() {
    gameChatHud->Init();
    gameChatHud->OpenStateChangedEvent.Add(DisableControlsHandler(gameChatHud.Get()));
    chatButton->Show();
    chatButton->Down = {this, &GameController::OnChatButtonDown};
}

void GameController::OnChatButtonDown() {
    gameChatHud->Open();
}

void GameController::OnChatManagerCreated() {
    ChatManager& chat = *ChatManager::Instance();
    chat.MessageReceived.Add(this, &GameController::OnChatMessage);
    chat.PlayerMuteStateChanged.Add(this, &GameController::OnPlayerMuteStateChanged);
}

void GameController::OnChatMessage(const RoomPlayer& sender, const std::string& text, bool toAll) {
    gameLogsView->Log(sender, text, toAll);
}

void GameController::OnPlayerMuteStateChanged(const RoomPlayer&, bool) {
    if (statisticsView->IsVisible()) statisticsView->Refresh();
}

void GameController::InitHudComponents() {
    for (const Ref<HudComponentView>& view : GetHudComponents()) playerControls->HudView()->RegisterHud(view);
}

std::vector<Ref<HudComponentView>> GameController::GetHudComponents() const {
    return {radarView};
}

void GameController::InitSpectator() {
    spectatorHud->Init();
    spectatorController = GetObject().Add<SpectatorController>();
    spectatorController->Init(fpsCamera, mainCamera);
    spectatorController->OnSpectateMode = [this](bool isOn) { OnSpectatorModeChanged(isOn); };
    spectatorController->OnSpectateFinished = [this] { OnNobodyToSpectate(); };
    spectatorController->OnSpectateTo = [this](const RoomPlayer& player) {
        OnSpectatedPlayerChanged(player);
    };
    spectatorHud->ToSpectateHandler = [this](const RoomPlayer& player) {
        spectatorController->ToSpectate(player);
    };
}

void GameController::OnSpectatorModeChanged(bool isOn) {
    if (isOn) {
        StopRoutine(std::exchange(deathRoutine, nullptr));
    } else {
        spectatorHud->Close();
    }
}

void GameController::OnSpectatedPlayerChanged(const RoomPlayer& player) {
    spectatorHud->Open(player);
}

void GameController::ToSpectateMode() {
    spectatorController->ToSpectatorMode();
}

// --- buying ---

void GameController::ShowWeaponBuyHud() {
    if (IsWeaponBuySupport() && CanBuyWeapons()) weaponBuyHud->Open();
}

void GameController::HideWeaponBuyHud() {
    weaponBuyHud->Close();
}

Routine GameController::WeaponBuyCoroutine(double start, float duration) {
    LoggerOf<GameController>().Info("WeaponBuyCoroutine");
    for (;;) {
        const double passed = RoomClient::Current().Time() - start;
        if (passed > duration || !playerController) break;
        if (CanBuyWeapons()) {
            weaponBuyButton->Show();
            weaponBuyHud->SetTimeLeft(float(duration - passed));
        } else {
            weaponBuyButton->Hide();
            HideWeaponBuyHud();
        }
        co_yield Wait::Seconds(0.1f);
    }
    weaponBuyButton->Hide();
    HideWeaponBuyHud();
    weaponBuyRoutine = nullptr;
}

// --- the killer ---

Routine GameController::ShowKillerRoutine(RoomPlayer killer) {
    screenshotView->Hide();
    if (killer.IsLocal()) co_return;
    const Ref<game::PlayerController> player = PlayerManager::Instance()->GetController(killer.Number());
    // The player has died or left since.
    if (!player) co_return;
    const Ref<Object> transform(&player->Transform());
    co_yield ShowKillerTransformRoutine(transform);
    // Who has been killed meanwhile is nowhere to be looked at.
    if (PlayerManager::Instance()->GetController(killer.Number()) != player) co_return;
    co_yield killCamera->PlayerFocusEffect()->PlayEffect(transform, screenshotView->GetRawImage());
}

Routine GameController::ShowKillerTransformRoutine(Ref<Object> killer) {
    screenshotView->Hide();
    const Ref<RagdollController> ragdoll = RagdollManager::Instance()->GetPlayerRagdoll(Player().Number());
    if (!ragdoll) {
        LoggerOf<GameController>().Error("Can't show effect, ragdoll not found");
        co_return;
    }
    co_yield killCamera->PlayerDieEffect()->PlayEffect(ragdoll->BipedMap(), killer);
}

// --- what happens, and is shown ---

void GameController::OnPlayerSpawned(const Ref<game::PlayerController>& player) {
    LoggerOf<GameController>().Info("Player OnPlayerSpawned");
    PlayerPropertiesExtensions::ClearHitsLog(player->Player());
    teamSelectHud->Close();
    StopRoutine(std::exchange(deathRoutine, nullptr));
    screenshotView->Hide();
    whoKillView->Hide();
    playerController = player;
    playerController->SetMainCamera(mainCamera);
    playerController->SetFpsCamera(fpsCamera);
    playerController->SetFPSView();
    playerControls->SetPlayerController(playerController);
    GiveDefaultKnife();
    playerSpawnedTime = Time::Now();
    isUntouchableEnded = false;
    AfterPlayerSpawned(playerController);
}

void GameController::OnPlayerDestroyed(const Ref<game::PlayerController>&) {
    LoggerOf<GameController>().Info("Player OnPlayerDestroyed");
    alertView->Hide();
    weaponBuyButton->Hide();
    weaponBuyHud->Close();
    playerControls->SetPlayerController(nullptr);
    playerController = nullptr;
}

void GameController::LogKill(const HitEventArgs& kill, const RoomPlayer& assistant) {
    killLogView->LogKill(kill.Shooter, assistant, kill.Victim, *kill.WeaponParameters, kill.IsHeadshot,
                         kill.IsPenetrated);
}

void GameController::OnWeaponDrop(const Ref<WeaponParameters>& weapon) {
    alertView->ShowAttention(FormatText(LocalizedTexts::Alert::YouDropped(), weapon->DisplayName()));
}

void GameController::OnWeaponTake(const Ref<WeaponParameters>& weapon) {
    alertView->ShowAttention(FormatText(LocalizedTexts::Alert::YouTake(), weapon->DisplayName()));
}

void GameController::TellHealth() const {
    if (IsPlayerAlive()) playerController->HitController()->TellHealth();
}

void GameController::RefreshPlayers() {
    gameHud->Refresh();
    gameChatHud->Refresh();
    if (teamSelectHud->IsVisible()) teamSelectHud->Refresh();
}

void GameController::OnPlayerEntered(const RoomPlayer&) {
    TellHealth();
    if (IsHudReady()) RefreshPlayers();
}

void GameController::OnPlayerLeft(const RoomPlayer& player) {
    if (!IsHudReady()) return;
    RefreshPlayers();
    gameLogsView->LogFormat(player, LocalizedTexts::GameLogs::PlayerDisconnected());
}

void GameController::OnPlayerPropertiesChanged(const RoomPlayer& player, const RoomTable& changes) {
    // Their own client kills them as well, unless it cheats.
    if (changes.Has("team") && IsTeamSelectSupported()) PlayerManager::Instance()->EndLifeOfOtherTeam(player);
    if (!IsHudReady()) return;
    gameHud->Refresh(player, changes);
    if (changes.Has("team")) OnPlayerTeamChanged(player);
}

void GameController::OnPlayerTeamChanged(const RoomPlayer& player) {
    gameChatHud->Refresh();
    if (teamSelectHud->IsVisible()) teamSelectHud->Refresh();
    const Team team = PlayerPropertiesExtensions::GetTeam(player);
    if (team == Team::None) return;
    gameLogsView->LogFormat(player, team == Team::Ct ? LocalizedTexts::GameLogs::PlayerJoinedCt()
                                                     : LocalizedTexts::GameLogs::PlayerJoinedTr());
}

}  // namespace game
