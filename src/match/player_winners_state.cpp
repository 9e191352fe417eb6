#include "match/player_winners_state.h"

#include "hud/boards/winners_view.h"
#include "hud/game_hud.h"
#include "match/game_controller.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "room/room_client.h"

namespace game {

uint8_t PlayerWinnersState::GetId() const {
    return GameStateId::Winners;
}

void PlayerWinnersState::Setup(GameController& controller) {
    gameController = &controller;
    winnersView = controller.GameHud()->GetView<WinnersView>();
}

RoomTable PlayerWinnersState::Init() {
    RoomTable properties = TimedMatchState::Init();
    const std::vector<RoomPlayer>& players = RoomClient::Current().CurrentRoom()->Players();
    std::vector<RoomPlayer> best = gameController->GetPlayerComparer()->Order(players);
    best.resize(3);
    RoomPropertiesExtensions::SetFinalPlayers(properties, players);
    RoomPropertiesExtensions::SetWinPlayers(properties, WinnersPodium(best[0], best[1], best[2]));
    RoomPropertiesExtensions::SetFinalWinTeam(
        properties, RoundOutcome::Win(PlayerPropertiesExtensions::GetTeam(best[0])));
    return properties;
}

void PlayerWinnersState::Enter() {
    gameController->DestroyPlayer();
    const WinnersPodium podium =
        RoomPropertiesExtensions::GetWinPlayers(*RoomClient::Current().CurrentRoom());
    winnersView->Show(podium.FirstPlace(), podium.SecondPlace(), podium.ThirdPlace());
}

}  // namespace game
