#include "match/defuse/defuse_round_running_state.h"

#include "hud/boards/team_game_stats_view.h"
#include "hud/game_hud.h"
#include "match/defuse/defuse_controller.h"
#include "matchdata/game_audio_manager.h"
#include "matchdata/game_rpc_helper.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties_extensions.h"
#include "player/bomb/bomb_manager.h"
#include "room/room_client.h"

namespace game {

uint8_t DefuseRoundRunningState::GetId() const {
    return GameStateId::RoundRunning;
}

void DefuseRoundRunningState::Setup(GameController& gameController) {
    controller = Ref<DefuseController>(&dynamic_cast<DefuseController&>(gameController));
    teamStats = controller->GameHud()->GetView<TeamGameStatsView>();
}

void DefuseRoundRunningState::Enter() {
    TimedMatchState::Enter();
    const RoomPlayer player = RoomClient::Current().LocalPlayer();
    PlayerPropertiesExtensions::ResetRoundAssists(player);
    PlayerPropertiesExtensions::ResetRoundKills(player);
    GameRpcHelper::Instance()->ClearRpc();
    controller->RoundRunning();
    teamStats->SetTimerVisible(true);
    teamStats->SetCriticalTime(false);
    teamStats->Refresh();
    teamStats->SetTime(GetTimeLeft());
}

void DefuseRoundRunningState::Update() {
    TimedMatchState::Update();
    teamStats->SetTime(GetTimeLeft());
}

void DefuseRoundRunningState::On10SecondsLeft() {
    teamStats->SetCriticalTime(true);
    GameAudioManager::Instance()->Play10SecondsWarning();
}

bool DefuseRoundRunningState::IsFinished() {
    if (!BombManager::IsInitialized()) return false;
    if (BombManager::Instance()->IsBombPlanted()) return true;
    const std::vector<RoomPlayer> players = RoomClient::Current().Players();
    const bool isOver = PlayerPropertiesExtensions::IsAllDead(players, Team::Ct) ||
                        PlayerPropertiesExtensions::IsAllDead(players, Team::Tr) ||
                        TimedMatchState::IsFinished();
    // The last shots and a plant that was sent in time still count.
    return isOver && GameRpcHelper::Instance()->ServerCallback();
}

void DefuseRoundRunningState::OnExit() {
    if (BombManager::Instance()->IsBombPlanted()) GameAudioManager::Instance()->StopPlaying();
}

void DefuseRoundRunningState::Exit() {
    TimedMatchState::Exit();
    RoomClient::Current().FetchServerTime();
}

}  // namespace game
