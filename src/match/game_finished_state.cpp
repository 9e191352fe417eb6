#include "match/game_finished_state.h"

#include "core/texts/localized_texts.h"
#include "hud/boards/statistics_view.h"
#include "hud/game_hud.h"
#include "match/game_controller.h"
#include "matchdata/game_state_id.h"
#include "matchdata/room_properties_extensions.h"
#include "room/room_client.h"

namespace game {

uint8_t GameFinishedState::GetId() const {
    return GameStateId::GameFinished;
}

void GameFinishedState::Setup(game::GameController& controller) {
    gameController = &controller;
    statisticsView = controller.GameHud()->GetView<StatisticsView>();
}

void GameFinishedState::Enter() {
    TimedMatchState::Enter();
    const Room& room = *RoomClient::Current().CurrentRoom();
    const RoundOutcome outcome = RoomPropertiesExtensions::GetFinalWinTeam(room);
    statisticsView->GameFinished(RoomPropertiesExtensions::GetFinalPlayers(room));
    statisticsView->SetCtScore(RoomPropertiesExtensions::GetTeamScore(room, Team::Ct));
    statisticsView->SetTrScore(RoomPropertiesExtensions::GetTeamScore(room, Team::Tr));
    const std::string text =
        outcome.IsDraw ? LocalizedTexts::Statistics::Draw() : LocalizedTexts::Statistics::Winner();
    if (outcome.IsDraw || outcome.Team == Team::Ct) statisticsView->SetCtHighlightText(text);
    if (outcome.IsDraw || outcome.Team != Team::Ct) statisticsView->SetTrHighlighText(text);
}

}  // namespace game
