#include "match/defuse/defuse_statistics_state.h"

#include "match/game_controller.h"
#include "matchdata/room_properties_extensions.h"
#include "room/room_client.h"

namespace game {

RoomTable DefuseStatisticsState::Init() {
    RoomTable properties = GameFinishedState::Init();
    const Room& room = *RoomClient::Current().CurrentRoom();
    const int ct = RoomPropertiesExtensions::GetTeamScore(room, Team::Ct);
    const int tr = RoomPropertiesExtensions::GetTeamScore(room, Team::Tr);
    RoomPropertiesExtensions::SetFinalPlayers(properties, room.Players());
    RoomPropertiesExtensions::SetFinalWinTeam(
        properties, ct == tr ? RoundOutcome::Draw() : RoundOutcome::Win(ct > tr ? Team::Ct : Team::Tr));
    return properties;
}

void DefuseStatisticsState::Enter() {
    GameFinishedState::Enter();
    GameController()->DestroyPlayer();
}

}  // namespace game
