#include "match/warmup_state.h"

#include "core/texts/localized_texts.h"
#include "core/texts/text_utils.h"
#include "hud/game_hud.h"
#include "hud/game_state_view.h"
#include "match/game_controller.h"
#include "matchdata/game_audio_manager.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties_extensions.h"
#include "room/room_client.h"

namespace game {

uint8_t WarmupState::GetId() const {
    return GameStateId::Warmup;
}

void WarmupState::Setup(GameController& controller) {
    gameController = &controller;
    stateView = controller.GameHud()->GetView<GameStateView>();
}

void WarmupState::Enter() {
    TimedMatchState::Enter();
    stateView->Show();
}

void WarmupState::OnEnter() {
    GameAudioManager::Instance()->PlayWarmup();
}

void WarmupState::OnExit() {
    GameAudioManager::Instance()->PlayRoundStarting();
}

void WarmupState::On10SecondsLeft() {
    GameAudioManager::Instance()->Play10SecondsWarning();
}

void WarmupState::Update() {
    TimedMatchState::Update();
    const double left = GetTimeLeft();
    const bool endsSoon = left <= 5;
    const std::string text =
        endsSoon ? LocalizedTexts::GameState::WarmupWillFinish() : LocalizedTexts::GameState::WarmUp();
    stateView->SetText(text + " " + TextUtils::FormatMinutesSeconds(left));
    if (endsSoon) TickWarmupClock();
}

bool WarmupState::IsFinished() {
    const std::vector<RoomPlayer> players = RoomClient::Current().Players();
    return TimedMatchState::IsFinished() ||
           PlayerPropertiesExtensions::GetWithTeam(players).size() >= gameController->MaxPlayers();
}

void WarmupState::Exit() {
    TimedMatchState::Exit();
    stateView->Hide();
    const RoomPlayer player = RoomClient::Current().LocalPlayer();
    PlayerPropertiesExtensions::ResetKills(player);
    PlayerPropertiesExtensions::ResetAssists(player);
    PlayerPropertiesExtensions::ResetDeaths(player);
    PlayerPropertiesExtensions::ResetScore(player);
    RoomClient::Current().FetchServerTime();
}

}  // namespace game
