#include "match/team_winners_state.h"

#include "engine/text/format_text.h"
#include "hud/boards/winners_view.h"
#include "hud/game_hud.h"
#include "match/game_controller.h"
#include "matchdata/game_audio_manager.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "room/room_client.h"

namespace game {

uint8_t TeamWinnersState::GetId() const {
    return GameStateId::Winners;
}

void TeamWinnersState::Setup(GameController& controller) {
    gameController = &controller;
    winnersView = controller.GameHud()->GetView<WinnersView>();
}

RoomTable TeamWinnersState::Init() {
    RoomTable properties = TimedMatchState::Init();
    const Room& room = *RoomClient::Current().CurrentRoom();
    const int tr = RoomPropertiesExtensions::GetTeamScore(room, Team::Tr);
    const int ct = RoomPropertiesExtensions::GetTeamScore(room, Team::Ct);
    if (tr == ct) {
        RoomPropertiesExtensions::SetFinalWinTeam(properties, RoundOutcome::Draw());
    } else {
        const Team winner = ct > tr ? Team::Ct : Team::Tr;
        const std::vector<RoomPlayer> best = PlayerPropertiesExtensions::GetByTeam(
            gameController->GetPlayerComparer()->Order(room.Players()), winner, false);
        RoomPropertiesExtensions::SetFinalWinTeam(properties, RoundOutcome::Win(winner));
        RoomPropertiesExtensions::SetMvpPlayer(properties, best.empty() ? nullptr : best.front());
    }
    RoomPropertiesExtensions::SetFinalPlayers(properties, room.Players());
    return properties;
}

void TeamWinnersState::Enter() {
    TimedMatchState::Enter();
    gameController->DestroyPlayer();
    const Room& room = *RoomClient::Current().CurrentRoom();
    const RoundOutcome outcome = RoomPropertiesExtensions::GetFinalWinTeam(room);
    if (outcome.IsDraw) return;
    const RoomPlayer mvp = RoomPropertiesExtensions::GetMvpPlayer(room);
    winnersView->Show(outcome.Team, mvp, mvp ? FormatText(mvpTextFormat, mvp.Nickname()) : "");
}

void TeamWinnersState::OnEnter() {
    const RoundOutcome outcome =
        RoomPropertiesExtensions::GetFinalWinTeam(*RoomClient::Current().CurrentRoom());
    if (outcome.IsDraw) return;
    if (outcome.Team == gameController->GetTeam()) {
        GameAudioManager::Instance()->PlayWinner();
    } else {
        GameAudioManager::Instance()->PlayLose();
    }
}

}  // namespace game
