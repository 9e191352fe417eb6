#include "match/seasonal/santa_states.h"

#include "backend/rpc/orvex_player_api.h"
#include "backend/services/stats/orvex_player_stats_service.h"
#include "core/log/tagged_logger.h"
#include "hud/boards/statistics_view.h"
#include "hud/boards/winners_view.h"
#include "hud/game_hud.h"
#include "hud/player_controls.h"
#include "match/seasonal/santa_claus_controller.h"
#include "match/seasonal/santa_clause_manager.h"
#include "matchdata/game_audio_manager.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "room/room_client.h"

namespace game {

// --- waiting ---

bool SantaWaitingState::IsFinished() {
    const std::vector<RoomPlayer> players = RoomClient::Current().Players();
    return PlayerPropertiesExtensions::GetCtPlayersCount(players) +
               PlayerPropertiesExtensions::GetTrPlayersCount(players) >
           1;
}

// --- starting ---

void SantaStartingState::Setup(GameController& controller) {
    GameStartingState::Setup(controller);
    santaController = &dynamic_cast<SantaClausController&>(controller);
}

void SantaStartingState::SpawnHat() {
    SantaClauseManager::Instance()->SpawnSantaClauseHat(santaController->GetHatSpawnPoint());
}

RoomTable SantaStartingState::Init() {
    RoomTable properties = GameStartingState::Init();
    SpawnHat();
    return properties;
}

bool SantaStartingState::IsFinished() {
    if (!GameStartingState::IsFinished()) return false;
    // Whoever has become master since may not have asked for it.
    SpawnHat();
    return SantaClauseManager::Instance()->IsHatSpawned();
}

// --- winners ---

static void UpdateEventStats() {
    const RoomClient& client = RoomClient::Current();
    const Room& room = *client.CurrentRoom();
    if (!OrvexPlayerApi::IsInitialized() || RoomPropertiesExtensions::GetGameType(room) != GameType::Public)
        return;
    OrvexPlayerStatsService& stats = *OrvexPlayerStatsService::Instance();
    if (RoomPropertiesExtensions::GetWinPlayers(room).FirstPlace().Number() == client.LocalPlayer().Number())
        stats.IncrementStat("event_santaclaus2018_wins");
    stats.IncrementStat("event_santaclaus2018_games");
    const int score = PlayerPropertiesExtensions::GetScore(client.LocalPlayer());
    if (stats.GetIntStat("event_santaclaus2018_score") < score)
        stats.SetIntStat("event_santaclaus2018_score", score);
}

RoomTable SantaWinnersState::Init() {
    RoomTable properties = TimedMatchState::Init();
    const std::vector<RoomPlayer>& players = RoomClient::Current().CurrentRoom()->Players();
    const std::vector<RoomPlayer> best = GameController::Instance()->GetPlayerComparer()->Order(players);
    RoomPropertiesExtensions::SetFinalPlayers(properties, players);
    RoomPropertiesExtensions::SetWinPlayers(properties, WinnersPodium(best.front(), nullptr, nullptr));
    return properties;
}

void SantaWinnersState::Enter() {
    PlayerWinnersState::Enter();
    GameAudioManager::Instance()->PlayWinner();
    try {
        UpdateEventStats();
    } catch (const std::exception& failure) {
        LoggerOf<SantaWinnersState>().Error(failure);
    }
}

// --- the final scoreboard ---

uint8_t SantaFinishedState::GetId() const {
    return GameStateId::GameFinished;
}

void SantaFinishedState::Setup(GameController& controller) {
    statisticsView = controller.GameHud()->GetView<StatisticsView>();
    winnersView = controller.GameHud()->GetView<WinnersView>();
}

void SantaFinishedState::Enter() {
    TimedMatchState::Enter();
    winnersView->Hide();
    PlayerControls::Instance()->RequestPartialEnable(this);
    statisticsView->GameFinished(
        RoomPropertiesExtensions::GetFinalPlayers(*RoomClient::Current().CurrentRoom()));
    statisticsView->SetCtScore(0);
    statisticsView->SetTrScore(0);
    statisticsView->Show();
}

void SantaFinishedState::Exit() {
    TimedMatchState::Exit();
    PlayerControls::Instance()->RequestPartialEnable(this);
}

}  // namespace game
