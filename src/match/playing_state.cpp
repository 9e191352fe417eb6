#include "match/playing_state.h"

#include "hud/boards/personal_game_stats_view.h"
#include "hud/boards/team_game_stats_view.h"
#include "hud/game_hud.h"
#include "match/game_controller.h"
#include "matchdata/game_audio_manager.h"
#include "matchdata/game_rpc_helper.h"
#include "matchdata/game_state_id.h"
#include "room/room_client.h"
#include "ui/sound/sound_manager.h"

namespace game {

// Seconds before the end.
static constexpr double closingTime = 120;

uint8_t PlayingState::GetId() const {
    return GameStateId::Playing;
}

void PlayingState::Setup(GameController& controller) {
    gameController = &controller;
    personalView = controller.GameHud()->GetView<PersonalGameStatsView>();
    teamView = controller.GameHud()->GetView<game::TeamGameStatsView>();
}

void PlayingState::Enter() {
    TimedMatchState::Enter();
    GameRpcHelper::Instance()->ClearRpc();
    if (personalView->IsVisible()) {
        personalView->SetTimeVisible(true);
        personalView->ScoreVisible = true;
        personalView->Refresh();
    }
    if (teamView->IsVisible()) teamView->SetTimerVisible(true);
    gameController->SpawnPlayer();
    SoundManager::Instance()->PlayMatchStarted();
}

void PlayingState::Update() {
    TimedMatchState::Update();
    const double left = GetTimeLeft();
    if (personalView->IsVisible()) personalView->SetTime(left);
    if (teamView->IsVisible()) teamView->SetTime(left);
    const RoomClient& client = RoomClient::Current();
    if (left < closingTime && !isRoomHidden && client.IsMaster()) {
        client.CurrentRoom()->SetVisible(false);
        isRoomHidden = true;
    }
}

bool PlayingState::IsFinished() {
    return TimedMatchState::IsFinished() && GameRpcHelper::Instance()->ServerCallback();
}

void PlayingState::On10SecondsLeft() {
    GameAudioManager::Instance()->Play10SecondsWarning();
    if (teamView->IsVisible()) teamView->SetCriticalTime(true);
}

void PlayingState::Exit() {
    personalView->Hide();
    RoomClient::Current().FetchServerTime();
}

}  // namespace game
