#include "match/waiting_for_players_state.h"

#include "core/texts/localized_texts.h"
#include "hud/boards/statistics_view.h"
#include "hud/game_hud.h"
#include "hud/game_state_view.h"
#include "match/game_controller.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties_extensions.h"
#include "room/room_client.h"

namespace game {

uint8_t WaitingForPlayersState::GetId() const {
    return GameStateId::WaitingForPlayers;
}

void WaitingForPlayersState::Setup(GameController& controller) {
    stateView = controller.GameHud()->GetView<GameStateView>();
    statisticsView = controller.GameHud()->GetView<StatisticsView>();
}

void WaitingForPlayersState::Enter() {
    MatchState::Enter();
    const std::string text = LocalizedTexts::GameState::WaitingPlayers();
    stateView->Show();
    stateView->SetText(text);
    statisticsView->SetGameDescription(text);
}

bool WaitingForPlayersState::IsFinished() {
    const std::vector<RoomPlayer> players = RoomClient::Current().Players();
    return PlayerPropertiesExtensions::GetCtPlayersCount(players) > 0 &&
           PlayerPropertiesExtensions::GetTrPlayersCount(players) > 0;
}

void WaitingForPlayersState::Exit() {
    MatchState::Exit();
    stateView->Hide();
    statisticsView->SetGameDescription("");
    RoomClient::Current().FetchServerTime();
}

}  // namespace game
